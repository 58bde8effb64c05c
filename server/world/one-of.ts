/** For what others are writing at this moment. */
export { oneOf } from './luck';
