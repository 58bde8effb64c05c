/*
 * Turns each request into a call of the ZEPStats plug-in, under one database name and a second
 * name that separates counts from lists. The model keeps no numbers itself, only the framework, so
 * `init` must run before the other methods.
 */
import Backbone from 'backbone';
import type { Framework } from '../../framework/index';

declare module '../../framework/names' {
  interface SharedObjects {
    stats: StatsModel;
  }
}

const DATABASE = 'hxm_stats';
/**
 * The tuple types let these names be spread in front of the other arguments while the compiler
 * still knows the number and type of each.
 */
const ACTIONS = [DATABASE, 'user_actions'] as const;
const LISTS = [DATABASE, 'user_stats'] as const;

/** Counts and lists of the player's actions on this device. Results are false if statistics aren't available. */
export class StatsModel extends Backbone.Model {
  framework!: Framework;

  init(framework: Framework): void {
    this.framework = framework;
  }

  /**
   * Adds 1 and returns nothing, so callers don't learn whether it was counted.
   */
  trackAction(action: string): void {
    this.framework.plugin('ZEPStats', 'qIncrementCount', [...ACTIONS, action, 1]);
  }

  async qGetActionCount(action: string): Promise<number | false> {
    return this.framework.plugin('ZEPStats', 'qFetchCount', [...ACTIONS, action]);
  }

  async qResetActionCount(action: string): Promise<boolean> {
    return this.framework.plugin('ZEPStats', 'qResetCount', [...ACTIONS, action]);
  }

  addUserStat(key: string, value: unknown): void {
    this.framework.plugin('ZEPStats', 'qUpdateAggregateEntry', [...LISTS, key, value]);
  }

  async qFetchUserStat(key: string): Promise<unknown[] | false> {
    return this.framework.plugin('ZEPStats', 'qFetchAggregatedEntries', [...LISTS, key]);
  }

  async qResetUserStat(key: string): Promise<boolean> {
    return this.framework.plugin('ZEPStats', 'qResetAggregatedEntries', [...LISTS, key]);
  }
}
