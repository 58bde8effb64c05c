import { answers } from '../answers';
import type { World } from '../world';
import { addToRecord, type Player } from '../world/player';

const isStaff = (player: Player): boolean => player.account === 'staff@example.com';
addToRecord((player) => ({ admin: isStaff(player) }));

/** Returns the player for whom a request acts. Staff can act for others; unknown ids are ignored. */
export const actingFor = (world: World, player: Player, id: string): Player =>
  (isStaff(player) && world.players.get(Number(id))) || player;

const TOOLS = `
  <button type="button" class="forum_button button tall wide grey" data-option="1">Clear Local Storage</button>
  <div class="plate">
    <p class="label">Player id</p>
    <p><input type="number" id="forum_button_data"></p>
    <p><button type="button" class="forum_button button tall wide grey mt-7" data-option="2">Play As This Player</button></p>
  </div>
  <button type="button" class="forum_button button tall wide grey" data-option="3">Turn On Console Logging</button>
  <button type="button" class="forum_button button tall wide" id="loading-screen-admin-toggle" data-option="4"></button>`;

export const staff = answers({
  show_forum: ({ player, text }) => {
    if (!isStaff(player)) return { response: false };
    const option = Number(text('option'));
    return option ? { response: true, option } : { response: TOOLS };
  },
});
