// Types of the socket libraries. Their own are missing, or made for other versions.

declare module 'socket.io-client' {
  import type { Decoder, Encoder } from 'socket.io-parser';
  import type { Socket } from './socket';
  export default function io(
    address: string,
    options: { forceNew: boolean; reconnection: boolean; parser: { Encoder: typeof Encoder; Decoder: typeof Decoder } },
  ): Socket;
}

declare module 'socket.io-parser' {
  export interface Packet {
    type: number;
    nsp: string;
    data?: unknown;
  }
  export class Encoder {
    encode(packet: Packet, done: (parts: unknown[]) => void): void;
  }
  export class Decoder {
    add(part: unknown): void;
    on(event: 'decoded', handler: (packet: Packet) => void): void;
  }
}
