// The checks of downloaded content. They ship in the libraries script, which no content update replaces:
// whichever framework runs, packaged or updated, finds them there.
import { hashes, verify } from '@noble/ed25519';
import { sha256, sha512 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/hashes/utils.js';

hashes.sha512 = sha512;

/** Lies beside the content files of each version. */
export const SIGNED_LIST = 'content.json';

/** The signature is that of the list's text as it stands. */
export interface SignedList {
  list: string;
  signature: string;
}

export interface ContentList {
  version: string;
  /** The SHA-256 of each file, by its name. */
  sums: Record<string, string>;
}

/** Throws unless the key signed this list for this version: an older list is as good as a forged one. */
export function openList({ list, signature }: SignedList, publicKey: string, version: string): ContentList {
  if (!verify(hexToBytes(signature), utf8ToBytes(list), hexToBytes(publicKey))) {
    throw new Error('the content list is not signed by us');
  }
  const content: ContentList = JSON.parse(list);
  if (content.version !== version) throw new Error(`the content list is that of version ${content.version}`);
  return content;
}

export const sumOf = (bytes: Uint8Array): string => bytesToHex(sha256(bytes));
