import { test } from 'vitest';
import { createServer } from '../server';
import { startPhase, stopNeighbourAttacks } from '../server/event-battles/clock';
import { openInWebKit } from './webkit';

/** Each tap, and what it leads to. */
const ROADS: Record<string, [label: string, screen: string][]> = {
  'through the daily reward, fights, arming and rivals': [
    ['Collect Now', 'Daily Rewards'],
    ['Reveal', 'Ok, got it'],
    ['Ok, got it', 'Next reward in'],
    ['Close', 'Unlock next in:'],
    ['Daily gamer points', 'Adventures GP'],
    ['Close', 'Unlock next in:'],
    ['Home', 'Currently in: Home Fjord'],
    ['Battle chieftains', 'Eyvind Crowfeeder'],
    ['Attack', 'Your Attack Strength was'],
    ['Back', 'Random Attack'],
    ['Armed Items', 'Empty Slot'],
    ['Autofill Loadout', 'Bearded Axe'],
    ['Equipped Loadout A', 'Go back to the main menu'],
    ['Home', 'Currently in: Home Fjord'],
    ['Rival clans', 'Eyvind Crowfeeder'],
  ],
  'through bosses': [
    ['Close', 'Currently in: Home Fjord'],
    ['Battle bosses', 'The One That Got Away'],
    ['Start', 'Choose Your Attack'],
    ['Select', 'Time Left to Defeat Boss'],
    ['Normal Attack', 'health dmg!'],
    ['Collect Rewards', 'You killed this boss!'],
    ['Back', 'Coop Boss'],
  ],
  'through the inventory, land and adventures': [
    ['Close', 'Currently in: Home Fjord'],
    ['Inventory', 'Net with Few Holes'],
    ['60', 'Bought: Net with Few Holes'],
    ['Continue', 'Battle Items'],
    ['Home', 'Currently in: Home Fjord'],
    ['Empire', 'Goat Farm'],
    ['500', 'Bought: Goat Farm'],
    ['Continue', 'x1'],
    ['Home', 'Currently in: Home Fjord'],
    ['Adventures', 'Mend the Nets'],
    ['Do adventure!', 'More net than hole again.'],
    ['Go Back', 'Chase Off the Seal'],
  ],
  'through loot, accounts and help': [
    ['Close', 'Currently in: Home Fjord'],
    ['Shop', 'Crates'],
    ['Loot', 'My Loot Chests'],
    ['Open', 'Opened Chest'],
    ['Reveal All', 'Ok, got it'],
    ['Ok, got it', 'My Loot Chest History'],
    ['More', 'View logged in status'],
    ['My Account', 'Other Accounts'],
    ['More', 'Problems or issues'],
    ['FAQ/Support', 'Why is the sea so cold?'],
  ],
  'through the guilds': [
    ['Close', 'Currently in: Home Fjord'],
    ['Crowfeeders', 'Share Guild Link'],
    ['Activity', 'It is not a joke.'],
    ['Back', 'Share Guild Link'],
    ['Members', 'Connections'],
    ['Connections', 'Alliances'],
  ],
  'through a guild war': [
    ['Close', 'Currently in: Home Fjord'],
    ['Crowfeeders', 'Share Guild Link'],
    ['War Status', 'Guild War Status:'],
    ['Enter Guild War', 'Overall Rank:'],
    ['Sons of the Sow', 'Time Remaining'],
    ['Attack', 'Kill Reward'],
    ['Heal', 'Your Guild Is Healed'],
    ['Back', 'Overall Rank:'],
    ['Leaders', 'Division'],
  ],
  'through the doors of the calendar': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['PLAY GAME!', 'Open each door with a key'],
    ['OK, got it!', 'remaining doors to open'],
    ['5', 'Behind Door 5:'],
    ['Activity', 'A Draught'],
    ['Back', 'Behind Door 5:'],
  ],
  'through a game of cards': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['High Roller > PLAY GAME!', 'The dealer shows a card.'],
    ['OK, got it!', 'Current Achievement'],
    ['Deal Card', 'Low Card'],
    ['Low Card', 'Your Card Was'],
    ['Back', 'Chips Available'],
  ],
  'past the crows': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['Thirsty Crows > PLAY GAME!', 'Crows Remaining:'],
    ['Start Game', 'They are in no hurry.'],
    ['Shoot the crow', 'The first crow drops a purse.'],
    ['Buy Arrows', '5 Arrows'],
    ['5 Arrows > Buy', 'You bought 5 Arrows.'],
  ],
  'through the clan': [
    ['Close', 'Currently in: Home Fjord'],
    ['My Clan', 'Hired Chieftains'],
    ['Invite', 'Invite Sent!'],
    ['Share Code', 'Share in Job Chat'],
    ['Close', 'Recruited Chieftains'],
    ['Referrals', 'Referrer Rewards'],
  ],
  'through the news': [
    ['Close', 'Currently in: Home Fjord'],
    ['News', 'is fighting The Avalanche.'],
    ['Help', 'will name a goat after you.'],
    ['Continue', 'All Events'],
    ['Sort', 'Sort events by'],
    ['Guild', 'belongs to'],
    ['Game Activity', 'Game History'],
    ['Clear', 'Clear All Game History'],
    ['Clear All Game History', 'Nothing has happened lately.'],
  ],
  'through the chat': [
    ['Close', 'Currently in: Home Fjord'],
    ['More', 'Problems or issues'],
    ['CHAT', 'who has seen my kettle?'],
    ['Groups', 'Five chairs, four behinds'],
    ['Join', 'today: soup'],
    ['Back', 'Load More'],
    ['Back', 'who has seen my kettle?'],
    ['Shop', '15 FP'],
  ],
  'through the letters': [
    ['Close', 'Currently in: Home Fjord'],
    ['More', 'Problems or issues'],
    ['MESSAGES', 'Will you join my clan?'],
    ['Accept Invite', 'are allies now.'],
    ['Public (1)', 'Bring soup.'],
    ['Reply', 'Your Message:'],
  ],
  'through gifts and boosts': [
    ['Close', 'Currently in: Home Fjord'],
    ['Send gifts', 'One of them just moved!'],
    ['Accept', 'It just moved!'],
    ['Wishlist', 'Create / Edit a Gift Wishlist'],
    ['Change', 'From the Harbour'],
    ['Dinner Knife', 'Empty Slot'],
    ['Share', 'From the Harbour'],
    ['Dinner Knife', 'gift with your friends!'],
    ['Select All', 'Unselect All'],
    ['Send Gift(s)', 'Your gift is on the way'],
    ['Home', 'Currently in: Home Fjord'],
    ['Send boosts', 'Ask for Boost'],
    ['Use Boosts', 'is offering Berserker Boosts'],
  ],
  'through battle royale': [
    ['Close', 'Currently in: Home Fjord'],
    ['Battle royale', '/ 12 Players'],
    ['Event Rules', 'A med kit heals you.'],
    ['Back', '/ 12 Players'],
    ['Join Match', 'Match begins in:'],
    ['Attack', 'You dealt'],
    ['Run', 'Runaway from attackers'],
    ['Exit', 'Are you sure you want to leave the match?'],
    ['Yes', 'in this match!'],
    ['Next Match', '/ 12 Players'],
  ],
  'through the battle arena': [
    ['Close', 'Currently in: Home Fjord'],
    ['Battle arena', 'Brawl Phase'],
    ['Power', 'How Much Stamina?'],
    ['Close', 'Saved Targets'],
    ['Attack', 'Swap'],
    ['Back', 'Saved Targets'],
    ['Defense', 'Defensive Stance'],
    ['Close', 'Saved Targets'],
    ['Profile', 'Reveal Identity'],
    ['Back', 'Saved Targets'],
    ['Help', 'Arena Phases'],
    ['Rewards', 'XP to Level Up'],
  ],
  'through the lottery': [
    ['Close', 'Currently in: Home Fjord'],
    ['Lottery', 'Last Draw'],
    ['My Tickets', '1 Free Daily Lottery Ticket!'],
    ['Close', 'Last Draw'],
    ['Select & Buy My Own Picks', 'SELECT YOUR NUMBERS'],
    ['07', '1 Ticket'],
    ['Close', 'Last Draw'],
    ['Draw Results', 'PRIZE(S)'],
  ],
  'through the profile': [
    ['Close', 'Currently in: Home Fjord'],
    ['More', 'Problems or issues'],
    ['PROFILE', 'Welcome, hero of'],
    ['Go there now!', 'Your record from Kestervale'],
    ['Close', 'Elite Chieftains'],
    ['Stats', 'Win rate'],
    ['Profile', 'Elite Chieftains'],
    ['Achievements', 'Feats of Strength'],
    ['More', 'Problems or issues'],
    ['LEADERBOARDS', 'Ketil Half-Hand'],
    ['World', 'Ulf the Walker'],
    ['Guilds', 'Sons of the Sow'],
  ],
};

// Elsewhere there is no such browser.
test.runIf(process.platform === 'linux').concurrent.for(Object.entries(ROADS))(
  'the engine of iOS goes %s, too',
  async ([name, road], context) => {
    const server = await createServer();
    stopNeighbourAttacks(server.world);
    // Only who has come far finds the armoury beside the fights, and only the rich can lose one and still buy land.
    server.world.beginning = { level: 75, cash: 90_000, axe: 1, lootChests: 1 };
    // Players begin in a guild then, which greets them at home.
    if (/guild|arena/.test(name)) startPhase(server.world, 'battle');
    context.onTestFinished(() => server.close());
    const page = await openInWebKit(server.url, context);
    // The invitation of the month would greet the player in place of the reward.
    await page.store('npp_invite_prompt_ts', `${Math.floor(Date.now() / 1000)}`);
    await page.type('email', 'kari@example.com');
    await page.type('password', 'fjord');
    await page.tap('Login');

    await page.sees('Currently in: Home Fjord');
    for (const [label, screen] of road) {
      await page.tap(label);
      await page.sees(screen);
    }
  },
);
