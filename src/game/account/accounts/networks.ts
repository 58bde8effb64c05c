import type { AuthNetwork } from '../../../framework/auth';

interface Network {
  /** Players of Facebook have a game server of their own. */
  server: 'facebook' | 'tesselplay';
  color: string;
  /** By its name among the configured ones. */
  logo?: 'facebook' | 'tesselplay' | 'android' | 'apple';
}

export const NETWORKS: Record<AuthNetwork, Network> = {
  fb: { server: 'facebook', color: 'text-frost', logo: 'facebook' },
  pass: { server: 'tesselplay', color: 'text-gold', logo: 'tesselplay' },
  gg: { server: 'tesselplay', color: 'text-ash', logo: 'android' },
  aa: { server: 'tesselplay', color: 'text-white', logo: 'apple' },
  anon: { server: 'tesselplay', color: 'text-ash' },
};

/** Those to which a player can switch, with the button that does it. */
export const OTHERS = [
  { network: 'fb', button_id: 'server_connect_to_fb' },
  { network: 'pass', button_id: 'server_connect_to_tp' },
] as const;
