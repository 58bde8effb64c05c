import { Decoder } from 'socket.io-parser';
import { expect, test } from 'vitest';
import { AsciiEncoder } from './socket-client';

test('all characters are sent as ASCII, and received unchanged', () => {
  const data = ['chat', 'Þórr "æ" \\u00e6 \u2028 🐟'];
  const sent: unknown[] = [];
  new AsciiEncoder().encode({ type: 2, nsp: '/', data }, (parts) => sent.push(...parts));
  expect(sent).toEqual([expect.stringMatching(/^[ -~]+$/)]);
  const received: unknown[] = [];
  const decoder = new Decoder();
  decoder.on('decoded', (packet) => received.push(packet.data));
  decoder.add(sent[0]);
  expect(received).toEqual([data]);
});
