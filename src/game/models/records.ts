import Backbone from 'backbone';

// Records from the server, with change events for the rows that show them:

type Fields = Backbone.ObjectHash;
type Any = Record<string, unknown>;
type SetOptions = Backbone.ModelSetOptions & { unset?: boolean };

/** A record that keeps its value for every field that a later answer leaves out. */
class ServerRecord<R extends Fields = Any> extends Backbone.Model<R> {
  declare attributes: R;

  override set<F extends Extract<keyof R, string>>(
    first: F | Partial<R>,
    second?: R[F] | SetOptions,
    options?: SetOptions,
  ): this {
    if (typeof first !== 'object' || (second as SetOptions | undefined)?.unset)
      return super.set(first, second, options);
    const known = Object.entries(first ?? {}).filter(([, value]) => value !== undefined);
    return super.set(Object.fromEntries(known) as Partial<R>, second as SetOptions);
  }
}

export class BattleModel<R extends Fields = Any> extends ServerRecord<R> {}
export class BlacklistModel<R extends Fields = Any> extends ServerRecord<R> {}
export class InventoryModel<R extends Fields = Any> extends ServerRecord<R> {}
export class LandModel<R extends Fields = Any> extends ServerRecord<R> {}
export class ProfileModel<R extends Fields = Any> extends ServerRecord<R> {}
export class QuestModel<R extends Fields = Any> extends ServerRecord<R> {}
