import { arena } from './arena';
import { guilds } from './guilds';
import { eventBattlesAtHome } from './home';

export const eventBattles = [arena, guilds, eventBattlesAtHome].flat();
