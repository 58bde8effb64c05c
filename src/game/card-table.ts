import { accountCards } from './account/cards';
import { bankCards } from './bank/bank-card';
import { battlePassCards } from './battle-pass/cards';
import { bossCards } from './bosses/cards';
import { raidGamesCards } from './bosses/raids/games/cards';
import { guildRaidCards } from './bosses/raids/guild-raids/cards';
import { account } from './cards/account';
import { fights } from './cards/fights';
import { messages } from './cards/messages';
import { progress } from './cards/progress';
import { refills } from './cards/refills';
import { rewards } from './cards/rewards';
import { joinCards } from './cards/table';
import { chatGroupCards } from './chat/groups/cards';
import { dailyQuestCards } from './daily-quests/cards';
import { guildListCards } from './factions/list/cards';
import { guildMemberCards } from './factions/members/cards';
import { guildProfileCards } from './factions/profile/cards';
import { gamerPointCards } from './goals/gamer-points/cards';
import { lootCards } from './loot/cards';
import { sisterGameCards } from './profiles/own/sister-game/cards';
import { playerCards } from './profiles/player/cards';
import { questCards } from './quests/cards';
import { crateCards } from './shop/crates/cards';
import { itemCards } from './shop/items/strength-card';
import { loyaltyCards } from './shop/loyalty/card';
import { piggyBankCards } from './shop/offers/piggy-bank';
import { upgradeCards } from './shop/upgrade-card';
import { hiredCards } from './social/invites/cards';

// Registers the cards of all features.
joinCards({
  ...account,
  ...accountCards,
  ...bankCards,
  ...battlePassCards,
  ...bossCards,
  ...chatGroupCards,
  ...crateCards,
  ...dailyQuestCards,
  ...fights,
  ...gamerPointCards,
  ...guildListCards,
  ...guildMemberCards,
  ...guildProfileCards,
  ...guildRaidCards,
  ...hiredCards,
  ...itemCards,
  ...loyaltyCards,
  ...lootCards,
  ...messages,
  ...piggyBankCards,
  ...playerCards,
  ...progress,
  ...questCards,
  ...raidGamesCards,
  ...refills,
  ...rewards,
  ...sisterGameCards,
  ...upgradeCards,
});
