import { walk } from './walk';

walk('the lottery', {}, async (player) => {
  await player.press('#bb_home_lottery');
  await player.sees('Last Draw');
  await player.tap('Draw Results');
  await player.sees('Or so he says.');
  await player.tap('Ok, got it');
  await player.press('#my-tickets-button');
  await player.sees('1 Free Daily Lottery Ticket!');
  await player.press('#unvalidated-tab');
  await player.tap('Validate Ticket');
  await player.sees('CONGRATS, YOU WIN!');
});
