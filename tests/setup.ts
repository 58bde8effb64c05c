import { drawPause } from '../server/lottery/draws';

// The lottery closes for a minute a day, which would make tests fail at that time.
drawPause.seconds = 0;
