/** Rules of the guild wars, which the local server uses too. Costs are in Favor Points. */
export const faction_wars_settings = {
  token_cutoff: 20,
  token_max_qty: 300,
  token_refill_qty: 67,
  token_refill_cost: 4,
  heal_cost: 1,
  stamina: { min: 1, max: 3 },
  compete_war_toggle: true,
};
