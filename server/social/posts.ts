// News posts for all players.
import { answers } from '../answers';
import type { World } from '../world';
import { DAY } from '../world/clock';

interface Post {
  kind: 'game' | 'mobile';
  title: string;
  msg: string;
  /** Age in days when the server started. */
  age: number;
}

/** The latest first. */
const POSTS: Post[] = [
  {
    kind: 'game',
    title: 'The Harbour Master Has a Desk',
    msg: 'Complaints go to <b>harbour@skarnvald.example</b>, praise to www.skarnvald.example/praise. He reads one of them.',
    age: 1,
  },
  {
    kind: 'mobile',
    title: 'Smaller Boats, Same Sea',
    msg: 'The game fits on smaller phones now. What was cut off was the beard, and it grows back.<br>What else is new: https://skarnvald.example/news?from=game',
    age: 4,
  },
  {
    kind: 'game',
    title: 'Winter Is Back',
    msg: 'It says it has forgotten its hat. Everybody may hit it, under <b>Bosses</b>.',
    age: 9,
  },
];

const postsOf = ({ since }: World, kind?: Post['kind']) => ({
  posts: POSTS.filter((post) => !kind || post.kind === kind).map(({ title, msg, age }) => ({
    title,
    msg,
    ts: since - age * DAY,
  })),
});

/** Counts the posts since the player's last look, given in seconds since 1970. */
export const countUnreadPosts = ({ since }: World, seen: number): number =>
  POSTS.filter(({ age }) => since - age * DAY > seen).length;

export const posts = answers({
  'load_all_news/': ({ world }) => postsOf(world),
  'load_game_news/': ({ world }) => postsOf(world, 'game'),
  'load_mobile_news/': ({ world }) => postsOf(world, 'mobile'),
});
