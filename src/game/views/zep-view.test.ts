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
  told: unknown[] = [];

  postInit(options: object): void {
    this.told.push(options);
  }
  override render(title: string, text = ''): string {
    this.$el.html(`<h1>${title}</h1><p>${text}</p><i class="close">x</i><i class="buy">buy</i>`);
    return title;
  }
  close(tap: ViewEvent): void {
    this.told.push(tap.currentTarget.className);
  }
  handleEvent(...[event]: EventOn<'app' | 'system'>): void {
    this.told.push(event);
  }
}

@view<OfferPanel>({ id: 'offer', events: { 'click .buy': 'take' } })
class OfferPanel extends Panel {
  take(): void {
    this.told.push('bought');
  }
}

Object.assign(window, { Panel, OfferPanel });
const newPanel = (name = 'Panel') => ZEPViewManager.newView(name) as Panel;

test('a view has the element and the taps of its class and of the class below', async () => {
  await openPage();
  const panel = newPanel('OfferPanel');
  document.body.append(panel.el);
  panel.render('Crate');
  expect(panel.el.matches('section.panel#offer')).toBe(true);
  panel.$('.close').trigger('click');
  panel.$('.buy').trigger('click');
  expect(panel.told).toEqual([{}, 'close', 'bought']);
});

test('a view reaches templates and texts in one call', async () => {
  await openPage();
  ZEPTemplateManager.templates.set('price', '{{price}} {{game_lang.credit}}');
  const panel = newPanel();
  expect(panel.markup('price' as string as TemplateId, 'global', { price: 5 })).toBe('5 FP');
  expect(panel.getText('global.credit')).toBe('FP');
});

test('each drawing is traced, with its arguments and its result left alone', async () => {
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

test('cleaning a view ends it and its children, and nothing else', async () => {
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
  expect([list, row, other].map(({ told }) => told.includes('user_logout'))).toEqual([false, false, true]);
  expect([list, row, other].map(({ el }) => el.isConnected)).toEqual([false, false, true]);
  expect([list, row, other].map((panel) => panel.canExecuteCallback())).toEqual([false, false, true]);
  expect([list, row, other].map(({ view_id }) => ZEPViewManager.grabView(String(view_id)))).toEqual([
    false,
    false,
    'Panel',
  ]);
});

test('one view lives under a key, and only given options start it again', async () => {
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
  expect(panel.told).toEqual([{}, { tab: 'loot' }, {}]);

  const next = newPanel();
  ZEPViewManager.registerPersistentView(next, 'panel');
  expect(ZEPViewManager.fetchView('panel')).toBe(next);
  expect(panel.cleaned).toBe(false);
});

test('a class that is not on the page gives no view', async () => {
  await openPage();
  expect(ZEPViewManager.newView('NoSuchView')).toBe(false);
  expect(ZEPViewManager.newView('ZEPViewManager')).toBe(false);
  expect(ZEPViewManager.active_views.size).toBe(0);
});

test('a view that fails while it becomes active is reported', async () => {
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
