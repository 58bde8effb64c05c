import { answers } from '../answers';
import { fromNow } from '../world/clock';
import { payFavorPoints } from '../world/favor-points';
import { isOnline } from '../world/presence';
import { feudsOf, feudWith, isShunned, shun } from './feuds';
import { clanOf, otherWith } from './opponents';

const PRICE = 5;
const HELP = 'For a week neither of you can attack the other. What you have set against them goes.';

// The paths name the player first. Who asks is known without that.
export const blacklist = answers({
  'load_rivals/blacklist': ({ player }) => ({
    blacklist_enabled: true,
    blacklist: {
      info_title: 'What is the blacklist?',
      info_text: `${HELP} Afterwards they come off it by themselves.`,
      empty_lang: 'You get along with everybody, or fight it out.',
      blacklist_dataobjects: feudsOf(player, isShunned).map(([rival, { shunned }]) => ({
        b_id: rival.id,
        alias: rival.name,
        online: isOnline(rival),
        level: rival.level,
        general_size: clanOf(rival),
        blacklist_time_remaining: `Ends ${fromNow(shunned)}`,
        remove: 'Remove',
        confirm_remove_1: `Take ${rival.name} off your blacklist?`,
        confirm_remove_2: 'Your favor points stay with whoever has them.',
        confirm_remove_3: 'Remove',
      })),
    },
  }),

  'get_blacklist_modal_info/:own/:target': ({ world, player }, _own, id) => {
    const target = otherWith(world, player, id);
    if (!target) return refusal;
    const feud = feudWith(player, target);
    const can_attempt_blacklist = !isShunned(feud);
    return {
      response: {
        txn: true,
        blacklist_help_text: HELP,
        can_attempt_blacklist,
        button_text: { blacklist_for: 'Blacklist', cost: PRICE },
        time_remaining: can_attempt_blacklist
          ? ''
          : `${target.name} is kept away already. That ends ${fromNow(feud.shunned)}.`,
      },
    };
  },
  'add_player_to_blacklist/:own/:target': ({ world, player }, _own, id) => {
    const target = otherWith(world, player, id);
    if (!target || isShunned(feudWith(player, target))) return refusal;
    const { txn, msg } = payFavorPoints(player, PRICE);
    if (!txn) return { response: { txn, mobile_error: msg } };
    shun(player, target);
    return {
      response: {
        txn: true,
        add_to_bl_results: { can_blacklist_user: true, message: `${target.name} won't bother you for a week.` },
        view_blacklist: 'View Blacklist',
      },
    };
  },
  'remove_player_from_blacklist/:own/:target': ({ world, player }, _own, id) => {
    const target = otherWith(world, player, id);
    if (!target || !isShunned(feudWith(player, target))) return { response_text: 'They are not on your blacklist.' };
    feudWith(player, target).shunned = 0;
    return { response_text: `${target.name} is off your blacklist, and will hear of it.` };
  },
});

const refusal = { response: { txn: false, mobile_error: 'Nobody to keep away answers to that name.' } };
