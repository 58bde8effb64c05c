/** Icon and colour of each attribute on cards and panels. */
export const ATTRIBUTE_ICONS = {
  energy: { icon: 'icon-energy', tint: 'text-frost' },
  stamina: { icon: 'icon-stamina', tint: 'text-moss' },
  health: { icon: 'icon-health', tint: 'text-blood' },
  tokens: { icon: 'icon-war-token', tint: 'text-gold' },
};
