import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import type { Answers } from '../../../framework/names';
import { startGame } from '../../../testing/game';
import { tap, texts } from '../../../testing/player';
import { fails, type GameServer, held, type Replies, requestedPaths } from '../../../testing/server';
import { OrrinMobile } from '../../application';
import { ZEPView } from '../../views/zep-view';
import { PagedList, type PagedListOptions } from '.';

interface People {
  people: string[];
  next?: number | string;
  msg?: string;
  txn?: boolean;
}
type PeoplePath = `test_people/${string}`;
declare module '../../../framework/names' {
  interface Answers {
    [path: `test_people/${string}`]: People;
  }
}

let server: GameServer;
beforeEach(async () => {
  server = await startGame();
  $('#game_content').html('<ul id="people"></ul>');
  server.requests.length = 0;
});

const reply = (answers: Record<string, unknown>) => Object.assign(server.answers, answers as Replies);

function newList(options: Partial<PagedListOptions<PeoplePath, string, string>> = {}) {
  const owner = Object.assign(new ZEPView(), { framework: OrrinMobile.framework });
  return new PagedList<PeoplePath, string, string>(owner, {
    list: '#people',
    path: (page, sort) => `test_people/${page}/${sort}`,
    read: ({ people, next }: Answers[PeoplePath]) => ({ rows: people, next }),
    add: (people) => $('#people').append(people.map((name) => $('<li class="row"></li>').text(name))),
    more: 'more_people',
    empty: 'Nobody <b>here</b>.',
    ...options,
  });
}

const shown = () => texts('#people > *');

test('each page is added below the previous one, until there are no more', async () => {
  reply({ 'test_people/2/age': { people: ['Bo'], next: '3' }, 'test_people/3/age': { people: [] } });
  newList().show({ people: ['Ada'], next: 2 }, 'age');
  await tap('#more_people');
  expect(shown()).toEqual(['Ada', 'Bo', 'Load More']);
  await tap('#more_people');
  expect(shown()).toEqual(['Ada', 'Bo']);
});

test.each([
  ['is lost', fails(500)],
  ['is refused', { txn: false, msg: 'Not now.' }],
])('a page that %s leaves the rows and the button for that page', async (_how, answer) => {
  reply({ 'test_people/2/age': answer, 'test_people/1/name': answer });
  const list = newList();
  list.show({ people: ['Ada'], next: 2 }, 'age');
  expect(await list.choose('name')).toBe(false);
  await tap('#more_people');
  expect(shown()).toEqual(['Ada', 'Load More']);
  reply({ 'test_people/2/age': { people: ['Bo'] } });
  await tap('#more_people');
  expect(shown()).toEqual(['Ada', 'Bo']);
});

test('a first page that is lost can be loaded again', async () => {
  reply({ 'test_people/1/age': fails(500) });
  const asking = newList().choose('age');
  expect($('#people .spinner')).toHaveLength(1);
  expect(await asking).toBe(false);
  reply({ 'test_people/1/age': { people: [] } });
  await tap('#more_people');
  expect(shown()).toEqual(['Nobody <b>here</b>.']);
});

test('only the latest choice is drawn, and the next page has to wait for it', async () => {
  const [further, byName] = [held({ people: ['Bo'] }), held({ people: ['Cy'], next: 2 })];
  reply({ 'test_people/2/age': further, 'test_people/1/name': byName, 'test_people/1/age': { people: ['Ada'] } });
  const list = newList();
  list.show({ people: ['Ada'], next: 2 }, 'age');
  tap('#more_people');
  const choosing = list.choose('name');
  expect($('#more_people').is('.disabled')).toBe(true);
  further.release();
  byName.release();
  await choosing;
  await server.idle();
  expect(shown()).toEqual(['Cy', 'Load More']);
  expect(requestedPaths()).toEqual(['test_people/2/age', 'test_people/1/name']);
});

test('a page that replaces the previous one begins at its first row, and can come from a cache', async () => {
  const many = (name: string) => Array<string>(60).fill(name);
  const kept: Record<string, People> = { '2age': { people: many('Bo'), next: 3 } };
  reply({ 'test_people/3/age': { people: [] } });
  const list = newList({ replaces: true, cachedPage: (page, sort) => kept[`${page}${sort}`] });
  list.show({ people: many('Ada'), next: 2 }, 'age');
  $('#page_wrapper').scrollTop(9999);
  await tap('#more_people');
  const top = () => Number($('#people').offset()?.top) - Number($('#page_wrapper').offset()?.top);
  expect([shown()[0], shown().length, top()]).toEqual(['Bo', 61, 0]);
  await tap('#more_people');
  expect([shown()[0], shown().length]).toEqual(['Bo', 60]);
  expect(requestedPaths()).toEqual(['test_people/3/age']);
});
