// Checks of downloaded content. They are part of the libraries script, which content updates never replace, so both the
// packaged and an updated framework can use them.
import { hashes, verify } from '@noble/ed25519';
import { sha256, sha512 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js';

hashes.sha512 = sha512;

/** File name of the signed list that is published with the content files of each version. */
export const SIGNED_LIST = 'content.json';

/** A content list as JSON text, and the signature of exactly this text. */
export interface SignedList {
  list: string;
  signature: string;
}

export interface ContentList {
  version: string;
  /** The SHA-256 of each file, by its name. */
  sums: Record<string, string>;
}

/** Returns the content list. Throws if its signature is wrong, or if it is a genuine list of another version. */
export function openList({ list, signature }: SignedList, publicKey: string, version: string): ContentList {
  if (!verify(hexToBytes(signature), utf8ToBytes(list), hexToBytes(publicKey))) {
    throw new Error('the content list is not signed by us');
  }
  const content: ContentList = JSON.parse(list);
  if (content.version !== version) throw new Error(`the content list is that of version ${content.version}`);
  return content;
}

export const sumOf = (bytes: Uint8Array): string => bytesToHex(sha256(bytes));
