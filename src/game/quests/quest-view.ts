import $ from 'jquery';
import { enterContext, OrrinMobile, player } from '../application';
import { showRaids } from '../application/navigation/router-shortcuts';
import { header, inlineCard, minigames } from '../application/navigation/screens';
import { QuestModel } from '../models';
import { addRows, drawRows, ReturnPosition } from '../shell';
import { askInBackground } from '../views/requests';
import { flagIn, listOf } from '../views/server-values';
import { type ViewEvent, view, ZEPView } from '../views/zep-view';
import type { Journey, Quest, QuestList, TravelAnswer } from './answers';
import { markShortEnergy } from './quest-terms';
import { currentLocationIndex, travel } from './travel';

const LIST = '#quest_collection';

/** List of the quests at the player's location, with the next location and a strip of all locations. */
@view<QuestView>({
  events: {
    'click .quest_travel': 'travelOn',
    'click #quest_list_raid_turn_in': 'tradeRaidKeys',
    'click .boss-entry': 'keepPlace',
  },
})
export class QuestView extends ZEPView {
  private quests: QuestModel<Quest>[] = [];
  private readonly returnPosition = new ReturnPosition('#quest_response_container, #boss_battle_details');
  private location?: Journey['current'];

  postInit(): void {
    this.listenTo(player(), 'energy', markShortEnergy);
  }

  keepPlace(): void {
    this.returnPosition.save(this.location);
  }

  load(answer: QuestList): void {
    const { loc_data, q_id } = answer;
    // Restore the scroll position only at the same location. Cards on the result screen can lead to others.
    const goBack = this.returnPosition.prepareRestore(loc_data?.current);
    this.location = loc_data?.current;
    this.quests = listOf(answer.quests).map((quest) => new QuestModel(quest));
    header().setTitle(this.getText('header.quest'));
    this.drawPage(answer);
    const rows = this.quests.map((model) => ({ model }));
    drawRows(this, LIST, 'QuestItemView', rows);
    if (loc_data) this.addLocation(loc_data);
    enterContext(this, 'inline', 'quest_list_view');
    this.showArrival(answer);
    // Scrolling comes last, so that the browser calculates the layout only once.
    this.drawTravelStrip(loc_data);
    goBack();
    if (q_id) this.highlightQuest(q_id);
    OrrinMobile.playSoundEffect('view_quest_list');

    const [first] = this.quests;
    if (first) player().ftue_router?.highlightNextStep(rowSelector(first.attributes.id));
  }

  /** Updates the quests from an answer that arrived after the player had returned to the list. */
  refreshQuests(quests?: Quest[]): void {
    for (const quest of listOf(quests)) {
      this.quests.find(({ attributes: { id } }) => Number(id) === Number(quest.id))?.set(quest);
    }
  }

  /** Loads the current state of the quests after a lost answer. Returns them, since other screens show them too. */
  async reload(): Promise<Quest[]> {
    const fresh = listOf((await askInBackground('load_quest/', { repeats: true }))?.quests);
    this.refreshQuests(fresh);
    return fresh;
  }

  /** Scrolls to a quest and highlights it. */
  highlightQuest(id: Quest['id']): void {
    OrrinMobile.scrollTo({ scroll_id: '#page_wrapper', target_id: rowSelector(id) });
    $(rowSelector(id)).addClass('border-2 border-yellow');
  }

  showMinigame(): void {
    minigames().render();
  }

  travelOn({ currentTarget }: ViewEvent): void {
    // An answer with quests means that the player has arrived, even if `travel` is missing.
    const hasArrived = ({ travel, quests }: TravelAnswer) => flagIn(travel) ?? quests !== undefined;
    travel($(currentTarget).data('loc'), 'quest', undefined, hasArrived);
  }

  tradeRaidKeys(): void {
    inlineCard().dismissCard();
    showRaids();
  }

  /** Shows a card for the new location, unless the player has travelled by tapping its picture. */
  private showArrival({ travel, location }: QuestList): void {
    const { framework } = this;
    if (flagIn(travel) && location && !framework.isFlagSet('direct_travel')) {
      inlineCard().render('travel', { name: location.loc_name, img: location.loc_img });
    }
    framework.deleteItem('direct_travel');
  }

  private drawPage({ location, raid }: QuestList): void {
    const has_keys = flagIn(raid?.raid_keys_enabled) && flagIn(raid?.has_turn_in);
    const keys = raid && [raid.key_0, raid.key_1, raid.key_2, raid.key_3];
    $('#game_content').html(this.markup('quest_template', 'quest', { ...location, has_keys, keys }));
    this.setElement($('#quest_content'));
  }

  private drawTravelStrip(journey?: Journey): void {
    const options = { target_el: '#travel_content_container', source: 'quest' } as const;
    const strip = this.framework.getPersistentView('travel_view', 'TravelView', options);
    if (strip) strip.load(journey);
  }

  /** Adds the location's bosses and the next location, which is listed first when all quests are done. */
  private addLocation(journey: Journey): void {
    const currentIndex = currentLocationIndex(journey);
    const { [currentIndex]: location, [currentIndex + 1]: next } = listOf(journey.loc_item);
    if (!location) return;
    const bosses = [location.boss, location.single_boss].flatMap((boss) => (boss ? { boss } : []));
    addRows(this, LIST, 'BossBattleListView', bosses);
    if (!next) return;
    const nextLocation = this.markup('next_location_template', 'travel', {
      ...next,
      locked: flagIn(next.locked) !== false && next.locked,
    });
    if (flagIn(journey.loc_complete)) $(LIST).prepend(nextLocation);
    else $(LIST).append(nextLocation);
  }
}

const rowSelector = (id: Quest['id']): string => `#quest_entry_${id}`;
