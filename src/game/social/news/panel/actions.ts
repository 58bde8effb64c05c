import type { TextKey } from '../../../../framework/names';
import { battlePass, boosts, footer } from '../../../application/navigation/screens';
import type { NewsPanelView } from './news-panel-view';

interface Action {
  text: TextKey;
  /** The action opens a profile, so the panel needs no other button for that. */
  isProfile?: true;
  run(panel: NewsPanelView): void;
}

/** The actions of the entries, by the server's names. */
export const ACTIONS: Partial<Record<string, Action>> = {
  'battle-pass-action': { text: 'news.battle_pass_button', run: () => battlePass().showRewards() },
  'view-profile-action': { text: 'news.profile_button', isProfile: true, run: (panel) => panel.viewProfile() },
  'user-profile-action': { text: 'news.profile_button', isProfile: true, run: () => footer().navProfile() },
  'boost-action': { text: 'news.attack_boost_button', run: () => boosts().render('use') },
  'request-boost-action': { text: 'news.boost_button', run: () => boosts().render() },
  'attack-user-action': { text: 'news.attack_button', run: (panel) => panel.attackPlayer() },
  'attack-help-action': { text: 'news.help_attack_button', run: (panel) => panel.attackHelp() },
  'quest-help-action': { text: 'news.job_button', run: (panel) => panel.help('quest') },
  'punch-help-action': { text: 'news.punch_button', run: (panel) => panel.help('punch') },
  'contract-help-action': { text: 'news.contract_button', run: (panel) => panel.help('contract') },
  'clear-all-action': { text: 'news.clear_all_button', run: (panel) => panel.clearAllHistory() },
};

const BOOSTS: Partial<Record<string, TextKey>> = {
  energy_boosts_send: 'news.energy_boost_button',
  stamina_boosts_send: 'news.stamina_boost_button',
};

/** Returns the text of an action's button. For boosts it depends on the type of the entry. */
export const textOf = (name: string, kind = ''): TextKey | undefined =>
  (name === 'boost-action' && BOOSTS[kind]) || ACTIONS[name]?.text;
