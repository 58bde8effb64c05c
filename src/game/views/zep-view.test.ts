import { expect, test, vi } from 'vitest';
import type { EventOn } from '../../framework/events';
import type { TemplateId } from '../../framework/names';
import type { Platform } from '../../platform';
import { openPage } from '../../testing/page';
import { ZEPTemplateManager } from '../plugins/zep-template-manager';
import { ZEPViewManager } from '../plugins/zep-view-manager';
import { type ViewEvent, view, ZEPView } from './zep-view';

@view<Panel>({ tagName: 'section', className: 'panel', events: { 'click .close': 'close' } })
class Panel extends ZEPView {
  received: unknown[] = [];

  postInit(options: object): void {
    this.received.push(options);
  }
  override render(title: string, text = ''): string {
    this.$el.html(`<h1>${title}</h1><p>${text}</p><i class="close">x</i><i class="buy">buy</i>`);
    return title;
  }
  close(tap: ViewEvent): void {
    this.received.push(tap.currentTarget.className);
  }
  handleEvent(...[event]: EventOn<'app' | 'system'>): void {
    this.received.push(event);
  }
}

@view<OfferPanel>({ id: 'offer', events: { 'click .buy': 'take' } })
class OfferPanel extends Panel {
  take(): void {
    this.received.push('bought');
  }
}

Object.assign(window, { Panel, OfferPanel });
const newPanel = (name = 'Panel') => ZEPViewManager.newView(name) as Panel;

test('a view has the element and the events of its own class and its base class', async () => {
  await openPage();
  const panel = newPanel('OfferPanel');
  document.body.append(panel.el);
  panel.render('Crate');
  expect(panel.el.matches('section.panel#offer')).toBe(true);
  panel.$('.close').trigger('click');
  panel.$('.buy').trigger('click');
  expect(panel.received).toEqual([{}, 'close', 'bought']);
});

test('a view renders templates with texts', async () => {
  await openPage();
  ZEPTemplateManager.templates.set('price', '{{price}} {{game_lang.credit}}');
  const panel = newPanel();
  expect(panel.markup('price' as string as TemplateId, 'global', { price: 5 })).toBe('5 FP');
  expect(panel.getText('global.credit')).toBe('FP');
});

test('each render call is traced and keeps its arguments and result', async () => {
  const steps: string[] = [];
  const trace = (name: string) => ({
    startChild: (kind: string) => trace(kind),
    finish: () => steps.push(`${name} ended`),
  });
  const crashReports = { startTransaction: (name: string) => trace(name) };
  await openPage({ crashReports } as unknown as Platform);

  const panel = newPanel();
  expect(panel.render('Crate', 'Full of ore')).toBe('Crate');
  expect(panel.$('p').text()).toBe('Full of ore');
  expect(steps).toEqual(['render ended', 'render:Panel ended']);
});

test('cleaning a view also cleans its children, but no other views', async () => {
  const framework = await openPage();
  const [list, row, other] = [newPanel(), newPanel(), newPanel()];
  list.attachChild(row);
  const heard = vi.fn();
  const callbacks = [list, row, other].map((scope, index) =>
    framework.newCallback({ fn: () => heard(index), scope, args: [] }),
  );
  const kept = framework.newCallback({ fn: () => heard('kept'), scope: row, args: [], persistent: true });
  for (const panel of [list, row, other]) {
    document.body.append(panel.el);
    framework.subscribe(panel, ['app', 'system']);
  }

  list.clean();
  for (const callback of [...callbacks, kept]) callback.execute();
  expect(heard.mock.calls).toEqual([[2], ['kept']]);
  framework.notify('user_logout', 'app');
  expect([list, row, other].map(({ received }) => received.includes('user_logout'))).toEqual([false, false, true]);
  expect([list, row, other].map(({ el }) => el.isConnected)).toEqual([false, false, true]);
  expect([list, row, other].map((panel) => panel.canExecuteCallback())).toEqual([false, false, true]);
  expect([list, row, other].map(({ view_id }) => ZEPViewManager.grabView(String(view_id)))).toEqual([
    false,
    false,
    'Panel',
  ]);
});

test('each key has one persistent view, which restarts only when it gets options', async () => {
  const framework = await openPage();
  const keep = framework.getPersistentView.bind(framework) as unknown as (
    key: string,
    name: string,
    options?: object,
  ) => Panel | false;

  const panel = keep('panel', 'Panel') as Panel;
  expect(ZEPViewManager.grabView(String(panel.view_id))).toBe(false);
  keep('panel', 'Panel', { tab: 'loot' });
  keep('panel', 'Panel');
  expect(keep('panel', 'Panel', {})).toBe(panel);
  expect(panel.received).toEqual([{}, { tab: 'loot' }, {}]);

  const next = newPanel();
  ZEPViewManager.registerPersistentView(next, 'panel');
  expect(ZEPViewManager.fetchView('panel')).toBe(next);
  expect(panel.cleaned).toBe(false);
});

test("newView returns false for a class that isn't on the page", async () => {
  await openPage();
  expect(ZEPViewManager.newView('NoSuchView')).toBe(false);
  expect(ZEPViewManager.newView('ZEPViewManager')).toBe(false);
  expect(ZEPViewManager.active_views.size).toBe(0);
});

test('an error of a view that is being activated is reported', async () => {
  const framework = await openPage();
  const report = vi.spyOn(framework, 'err');
  const panel = newPanel();
  ZEPViewManager.setViewAsActive(panel, ['Crate', 'Full of ore']);
  expect(panel.$('p').text()).toBe('Full of ore');
  panel.close = () => {
    throw new Error('stuck');
  };
  ZEPViewManager.setViewAsActiveWithFunction(panel, 'close', 'now');
  expect(report).toHaveBeenCalledExactlyOnceWith(
    'ViewManager :: setViewAsActiveWithFunction :: active view apply failed',
    expect.objectContaining({ fn_name: 'close', active_view: 'Panel', view_args: 'now' }),
  );
});
