import { activity } from './activity';
import { form } from './form';
import { guildAtHome, rewards } from './home';
import { list } from './list';
import { members } from './members';
import { season } from './season';

export const factions = [activity, form, guildAtHome, list, members, rewards, season].flat();
