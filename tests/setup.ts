import { drawing } from '../server/lottery/draws';

// Nobody can play the lottery for a minute a day, and a test can't wait.
drawing.seconds = 0;
