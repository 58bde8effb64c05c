/** For what others are writing at this moment. */
export { listOf } from '../views/reading';
