/** How the cards and panels show what can be refilled. */
export const LOOKS = {
  energy: { icon: 'icon-energy', tint: 'text-frost' },
  stamina: { icon: 'icon-stamina', tint: 'text-moss' },
  health: { icon: 'icon-health', tint: 'text-blood' },
  tokens: { icon: 'icon-war-token', tint: 'text-gold' },
};
