import Backbone from 'backbone';

// Records as the server sends them, with change events for the rows that show them:
//   new QuestModel<Quest>(answer.quests[0])

type Fields = Backbone.ObjectHash;
type Any = Record<string, unknown>;

/** The server sends records whole. */
class ServerRecord<R extends Fields = Any> extends Backbone.Model<R> {
  declare attributes: R;
}

export class BattleModel<R extends Fields = Any> extends ServerRecord<R> {}
export class BlacklistModel<R extends Fields = Any> extends ServerRecord<R> {}
export class InventoryModel<R extends Fields = Any> extends ServerRecord<R> {}
export class LandModel<R extends Fields = Any> extends ServerRecord<R> {}
export class ProfileModel<R extends Fields = Any> extends ServerRecord<R> {}
export class QuestModel<R extends Fields = Any> extends ServerRecord<R> {}
