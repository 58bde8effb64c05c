import $ from 'jquery';
import { inlineCard } from '../../../application/navigation/screens';
import { showRefusal } from '../../../shell';
import { flagIn, isTruthy } from '../../../views/server-values';
import { type ViewEvent, view } from '../../../views/zep-view';
import { medalOf, rewardAmounts } from '../../symbols';
import { RaidEventView } from '../raid-event-view';
import type { RaidGamesData, RaidGamesHelp } from './answers';
import { choiceVars, ownTeam, progressIn, raceVars } from './teams';

/** Loaded once, because it doesn't change during an event. */
let help: RaidGamesHelp | undefined;

/** Panel of the Raid Games, in which the player first chooses a team and then sees its progress. */
@view<RaidGamesView>({
  events: {
    'click #raid_games_help_modal': 'showRaidGamesHelpModal',
    'click .raid-games-team-panel': 'selectTeam',
    'click #raid_games_join_team_button': 'joinTeam',
    'click #raid_games_switch_team_button': 'enableSwitch',
    'click #raid_games_switch_team_modal_button': 'renderRaidGamesSwitchTeamsModal',
    'click #raid_games_collect_rewards_button': 'raidGamesCollectRewards',
  },
})
export class RaidGamesView extends RaidEventView {
  private games!: RaidGamesData;

  postInit({ games }: { games: RaidGamesData }): void {
    this.games = games;
  }

  override render(): void {
    const { games } = this;
    const { rg_wg_comp, fp, sp } = games;
    const isOwed = isTruthy(rg_wg_comp);
    this.drawEvent({
      title: this.getText('raid_games.title'),
      status: this.status(),
      needsAttention: isOwed || (flagIn(games.is_main_event) && progressIn(games, 'has_rewards_to_collect')),
      help: 'raid_games_help_modal',
      contents_html: this.markup('raid_games_template', 'raid_games', {
        owed: isOwed && { gains: rewardAmounts({ fp, sp }) },
      }),
    });
    this.drawBody();
  }

  /** Opens the help. The tap must not fold the panel too, whose title contains the button. */
  showRaidGamesHelpModal(tap: ViewEvent): void {
    tap.preventDefault();
    const show = (answer: RaidGamesHelp) => {
      help = answer;
      inlineCard().render('render_raid_help_modal', answer);
    };
    if (help) show(help);
    else this.ask('get_raid_games_help_modal', show);
  }

  renderRaidGamesSwitchTeamsModal(): void {
    this.ask('get_raid_games', this.openSwitchCard);
  }

  raidGamesCollectRewards(tap: ViewEvent): void {
    this.transact(tap, 'raid_games_collect_rewards', {
      expects: 'rewards',
      draw: (rewards, { raid_games }) => {
        if (raid_games) this.update(raid_games);
        inlineCard().render('raid_games_collected_rewards_modal', rewards);
      },
      refused: (msg = this.getText('error.generic_error_message')) => showRefusal(msg),
      refresh: () => this.refresh(),
    });
  }

  private refresh(): void {
    this.refreshFrom('get_raid_games', this.update);
  }

  // --- choosing a team, here or on the card

  selectTeam({ currentTarget }: ViewEvent): void {
    if (currentTarget.classList.contains('disabled')) return;
    const choice = $(currentTarget).closest('.raid-games-choice');
    choice.find('.raid-games-team-panel').removeClass('chosen');
    $(currentTarget).addClass('chosen');
    const join = choice.find('#raid_games_join_team_button').removeClass('grey disabled').addClass('ember');
    join.attr('data-team_id', currentTarget.dataset.team_id ?? '');
  }

  joinTeam(tap: ViewEvent): void {
    const id = Number(tap.currentTarget.dataset.team_id ?? -1);
    if (!(id >= 0)) {
      showRefusal(this.getText('raid_games.select_first'));
      return;
    }
    const isOnCard = $(tap.currentTarget).closest('#inline_card_container').length > 0;
    const show = (games: RaidGamesData) => {
      this.update(games);
      if (isOnCard && tap.currentTarget.isConnected) inlineCard().render('raid_games_switch_teams_modal', games);
    };
    this.transact(tap, `raid_games_join_team/${id}`, {
      expects: ({ result, raid_games }) => isTruthy(result) && raid_games,
      draw: show,
      refresh: () => this.refreshFrom('get_raid_games', show),
    });
  }

  /** Lets the player choose another team that isn't full. */
  enableSwitch({ currentTarget }: ViewEvent): void {
    this.enableTeams($(currentTarget).closest('.raid-games-choice'));
  }

  // --- drawing

  private openSwitchCard(games: RaidGamesData): void {
    inlineCard().render('raid_games_switch_teams_modal', games);
    this.enableTeams($('#inline_card_container .raid-games-choice'));
  }

  private enableTeams(choice: JQuery): void {
    choice.find('#raid_games_switch_team_button').removeClass('frost').addClass('grey disabled');
    choice.find('.raid-games-team-panel').removeClass('chosen').not('.full').removeClass('disabled');
  }

  private update(games: RaidGamesData): void {
    this.games = games;
    this.render();
  }

  private status() {
    const is_prereg = flagIn(this.games.is_prereg);
    const { rank, name } = ownTeam(this.games) ?? {};
    if (!name) return is_prereg ? [{ text: this.getText('raid_games.choose_now') }] : [];
    return [...(is_prereg ? [] : [{ icon: `icon-award boss-medal ${medalOf(rank)}`, text: rank }]), { text: name }];
  }

  private drawBody(): void {
    const { games } = this;
    const body = this.$('#raid_games_container');
    if (flagIn(games.is_prereg))
      body.html(this.markup('raid_games_prereg_panel_template', 'raid_games', choiceVars(games)));
    else if (flagIn(games.is_main_event)) this.drawRace(body, raceVars(games));
    else body.empty();
  }

  /** Draws the progress of the teams. The list of all teams is open if the player has none. */
  private drawRace(body: JQuery, race: ReturnType<typeof raceVars>): void {
    body.html(this.markup('raid_games_race_template', 'raid_games', race));
    body.find('#raid_games_all_teams').prop('open', !race.own.length);
  }
}
