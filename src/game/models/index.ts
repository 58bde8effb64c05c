export { BattleModel, BlacklistModel, InventoryModel, LandModel, ProfileModel, QuestModel } from './records';
export { StatsModel } from './stats-model';
export { User } from './user';
