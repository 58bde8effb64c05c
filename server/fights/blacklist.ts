import { answers } from '../answers';
import { fromNow } from '../world/clock';
import { escapeHtml } from '../world/escape-html';
import { payFavorPoints } from '../world/favor-points';
import { isOnline } from '../world/presence';
import { blacklistRival, feudsOf, feudWith, isBlacklisted } from './feuds';
import { clanSizeOf, otherPlayerWith } from './opponents';

const PRICE = 5;
const HELP =
  'For a week, neither of you can attack the other. Your traps and counter attacks against them are removed.';

// Some paths contain the player's own id. The server ignores it, because it knows the player from the session.
export const blacklist = answers({
  'load_rivals/blacklist': ({ player }) => ({
    blacklist_enabled: true,
    blacklist: {
      info_title: 'What is the blacklist?',
      info_text: `${HELP} After that they leave the list automatically.`,
      empty_lang: 'Your blacklist is empty.',
      blacklist_dataobjects: feudsOf(player, isBlacklisted).map(([rival, { blacklistedUntil }]) => ({
        b_id: rival.id,
        alias: rival.name,
        online: isOnline(rival),
        level: rival.level,
        general_size: clanSizeOf(rival),
        blacklist_time_remaining: `Ends ${fromNow(blacklistedUntil)}`,
        remove: 'Remove',
        confirm_remove_1: `Take ${rival.name} off your blacklist?`,
        confirm_remove_2: "You won't get your Favor Points back.",
        confirm_remove_3: 'Remove',
      })),
    },
  }),

  'get_blacklist_modal_info/:own/:target': ({ world, player }, _own, id) => {
    const target = otherPlayerWith(world, player, id);
    if (!target) return refusal;
    const feud = feudWith(player, target);
    const can_attempt_blacklist = !isBlacklisted(feud);
    return {
      response: {
        txn: true,
        blacklist_help_text: HELP,
        can_attempt_blacklist,
        button_text: { blacklist_for: 'Blacklist', cost: PRICE },
        time_remaining: can_attempt_blacklist
          ? ''
          : `${target.name} is already on your blacklist. That ends ${fromNow(feud.blacklistedUntil)}.`,
      },
    };
  },
  'add_player_to_blacklist/:own/:target': ({ world, player }, _own, id) => {
    const target = otherPlayerWith(world, player, id);
    if (!target || isBlacklisted(feudWith(player, target))) return refusal;
    const { txn, msg } = payFavorPoints(player, PRICE);
    if (!txn) return { response: { txn, mobile_error: msg } };
    blacklistRival(player, target);
    return {
      response: {
        txn: true,
        add_to_bl_results: {
          can_blacklist_user: true,
          message: `${escapeHtml(target.name)} won't bother you for a week.`,
        },
        view_blacklist: 'View Blacklist',
      },
    };
  },
  'remove_player_from_blacklist/:own/:target': ({ world, player }, _own, id) => {
    const target = otherPlayerWith(world, player, id);
    if (!target || !isBlacklisted(feudWith(player, target)))
      return { response_text: "This player isn't on your blacklist." };
    feudWith(player, target).blacklistedUntil = 0;
    return { response_text: `${target.name} is off your blacklist.` };
  },
});

const refusal = { response: { txn: false, mobile_error: "You can't blacklist this player." } };
