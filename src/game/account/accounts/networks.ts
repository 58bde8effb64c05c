import type { AuthNetwork } from '../../../framework/auth';

interface Network {
  /** Facebook players have their own game server. */
  server: 'facebook' | 'tesselplay';
  color: string;
  /** Key in the config's `platform_logos`. */
  logo?: 'facebook' | 'tesselplay' | 'android' | 'apple';
}

export const NETWORKS: Record<AuthNetwork, Network> = {
  fb: { server: 'facebook', color: 'text-frost', logo: 'facebook' },
  pass: { server: 'tesselplay', color: 'text-gold', logo: 'tesselplay' },
  gg: { server: 'tesselplay', color: 'text-ash', logo: 'android' },
  aa: { server: 'tesselplay', color: 'text-white', logo: 'apple' },
  anon: { server: 'tesselplay', color: 'text-ash' },
};

/** Networks that the player can switch to, with the id of each button. */
export const SWITCHABLE_NETWORKS = [
  { network: 'fb', button_id: 'server_connect_to_fb' },
  { network: 'pass', button_id: 'server_connect_to_tp' },
] as const;
