import io from 'socket.io-client';
import { Decoder, Encoder, type Packet } from 'socket.io-parser';
import type { Socket } from './socket';

/** Escapes characters beyond ASCII. The servers miscount their bytes, which breaks connections that use polling. */
export class AsciiEncoder extends Encoder {
  override encode(packet: Packet, done: (parts: unknown[]) => void): void {
    super.encode(packet, (parts) => done(parts.map((part) => (typeof part === 'string' ? escaped(part) : part))));
  }
}

const escaped = (text: string): string =>
  text.replace(/[\u0080-\uffff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`);

export const connectSocket = (address: string): Socket =>
  io(address, { forceNew: true, reconnection: false, parser: { Encoder: AsciiEncoder, Decoder } });
