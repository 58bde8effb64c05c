import { test } from 'vitest';
import { createServer } from '../server';
import { startPhase, stopNeighbourAttacks } from '../server/event-battles/clock';
import { openInWebKit } from './webkit';

/** For each area of the game: the buttons to tap, each with a text that appears afterwards. */
const WALKS: Record<string, [label: string, screen: string][]> = {
  'the daily reward, fights, loadouts and rivals': [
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
  'the bosses': [
    ['Close', 'Currently in: Home Fjord'],
    ['Battle bosses', 'The One That Got Away'],
    ['Start', 'Choose Your Attack'],
    ['Select', 'Time Left to Defeat Boss'],
    ['Normal Attack', 'health dmg!'],
    ['Collect Rewards', 'You killed this boss!'],
    ['Back', 'Coop Boss'],
  ],
  'the inventory, land and adventures': [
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
  'loot chests, accounts and help': [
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
  'the guilds': [
    ['Close', 'Currently in: Home Fjord'],
    ['Crowfeeders', 'Share Guild Link'],
    ['Activity', 'It is not a joke.'],
    ['Back', 'Share Guild Link'],
    ['Members', 'Connections'],
    ['Connections', 'Alliances'],
  ],
  'a guild war': [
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
  'the calendar of doors': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['PLAY GAME!', 'Open each door with a key'],
    ['OK, got it!', 'remaining doors to open'],
    ['5', 'Behind Door 5:'],
    ['Activity', 'A Draught'],
    ['Back', 'Behind Door 5:'],
  ],
  'the card game': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['High Roller > PLAY GAME!', 'The dealer shows a card.'],
    ['OK, got it!', 'Current Achievement'],
    ['Deal Card', 'Low Card'],
    ['Low Card', 'Your Card Was'],
    ['Back', 'Chips Available'],
  ],
  'the shooting game': [
    ['Close', 'Currently in: Home Fjord'],
    ['Challenges', 'Keys Available'],
    ['Thirsty Crows > PLAY GAME!', 'Crows Remaining:'],
    ['Start Game', 'They are in no hurry.'],
    ['Shoot the crow', 'The first crow drops a purse.'],
    ['Buy Arrows', '5 Arrows'],
    ['5 Arrows > Buy', 'You bought 5 Arrows.'],
  ],
  'the clan': [
    ['Close', 'Currently in: Home Fjord'],
    ['My Clan', 'Hired Chieftains'],
    ['Invite', 'Invite Sent!'],
    ['Share Code', 'Share in Job Chat'],
    ['Close', 'Recruited Chieftains'],
    ['Referrals', 'Referrer Rewards'],
  ],
  'the news': [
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
  'the chat': [
    ['Close', 'Currently in: Home Fjord'],
    ['More', 'Problems or issues'],
    ['CHAT', 'who has seen my kettle?'],
    ['Groups', 'Five chairs, four behinds'],
    ['Join', 'today: soup'],
    ['Back', 'Load More'],
    ['Back', 'who has seen my kettle?'],
    ['Shop', '15 FP'],
  ],
  'the private messages': [
    ['Close', 'Currently in: Home Fjord'],
    ['More', 'Problems or issues'],
    ['MESSAGES', 'Will you join my clan?'],
    ['Accept Invite', 'are allies now.'],
    ['Public (1)', 'Bring soup.'],
    ['Reply', 'Your Message:'],
  ],
  'gifts and boosts': [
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
  'battle royale': [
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
  'the battle arena': [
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
  'the lottery': [
    ['Close', 'Currently in: Home Fjord'],
    ['Lottery', 'Last Draw'],
    ['My Tickets', '1 Free Daily Lottery Ticket!'],
    ['Close', 'Last Draw'],
    ['Select & Buy My Own Picks', 'SELECT YOUR NUMBERS'],
    ['07', '1 Ticket'],
    ['Close', 'Last Draw'],
    ['Draw Results', 'PRIZE(S)'],
  ],
  'the profile and leaderboards': [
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

// WebKitGTK only exists on Linux.
test.runIf(process.platform === 'linux').concurrent.for(Object.entries(WALKS))(
  'WebKit, the browser engine of iOS, plays %s',
  async ([name, steps], context) => {
    const server = await createServer();
    stopNeighbourAttacks(server.world);
    // A high level unlocks all areas, and the cash is enough to lose a fight and still buy land.
    server.world.beginning = { level: 75, cash: 90_000, axe: 1, lootChests: 1 };
    // These players start in a guild, whose battle has begun.
    if (/guild|arena/.test(name)) startPhase(server.world, 'battle');
    context.onTestFinished(() => server.close());
    const page = await openInWebKit(server.url, context);
    // Pretend that the monthly invitation was shown, since its card covers the daily reward.
    await page.store('npp_invite_prompt_ts', `${Math.floor(Date.now() / 1000)}`);
    await page.type('email', 'kari@example.com');
    await page.type('password', 'fjord');
    await page.tap('Login');

    await page.sees('Currently in: Home Fjord');
    for (const [label, screen] of steps) {
      await page.tap(label);
      await page.sees(screen);
    }
  },
);
