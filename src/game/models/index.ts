export { BattleModel, BlacklistModel, InventoryModel, LandModel, ProfileModel, QuestModel } from './records';
export { SettingsModel } from './settings-model';
export { StatsModel } from './stats-model';
export { User } from './user';
