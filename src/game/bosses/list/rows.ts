import $ from 'jquery';
import type { ZEPView } from '../../plugins/zep-view';
import { addRows } from '../../shell';
import type { RaidPassData } from '../answers';
import { BossModel } from '../boss-model';
import type { BossBattleData } from '../record';

export function modelsOf({ framework }: ZEPView, bosses: BossBattleData[]): BossModel[] {
  const models = bosses.map((boss) => new BossModel(boss));
  for (const model of models) model.init(framework);
  return models;
}

/** Says so where there is none. */
export const addNone = (owner: ZEPView, list: string): void =>
  void $('<p class="empty"></p>').text(owner.getText('boss_list.none')).appendTo(list);

/** Adds a row for each boss, with a clock that runs. */
export function addBosses(owner: ZEPView, list: string, models: BossModel[], raid_pass?: RaidPassData): void {
  const rows = models.map((model) => ({ model, raid_pass }));
  addRows(owner, list, 'BossBattleListView', rows);
  for (const model of models) model.initializeTimer();
}
