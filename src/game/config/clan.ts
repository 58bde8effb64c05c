/** Friends, gifts and boosts. */
export const clan = {
  show_hired: false,
  wishlist_size: 5,
  /** Maximum number of friends to invite or boost at once. */
  friend_invite_limit: 50,
  alliance_sort_keys: ['date_added', 'last_active', 'level', 'alias'],
  /** The server's names of the boosts. */
  boosts_settings: { energy_type: 1, stamina_type: 2, attack_type: 'attack' },
};
