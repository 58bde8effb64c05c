import type { Framework } from '../../framework/index';
import type { View, ViewManager as ViewManagerOfFramework } from '../../framework/names';
import { isRecord } from './is-record';

/** Creates views by class name, and keeps the persistent ones by key. */
class ViewManager implements ViewManagerOfFramework {
  framework!: Framework;
  active_view: View | null = null;
  /** Class names by view id, for all views that are neither persistent nor cleaned. */
  active_views = new Map<string, string>();
  persistent_views = new Map<string, View>();

  init(framework: Framework): void {
    this.framework = framework;
  }

  /** Creates a view without drawing it. */
  newView(className: string, options: object = {}): View | false {
    const { framework } = this;
    const Class = framework.parseNameSpaces(className);
    if (typeof Class !== 'function') {
      framework.log(`ViewManager :: window.${className} does not exist`);
      return false;
    }
    const view = new (Class as new () => View)();
    const id = framework.generateID();
    Object.assign(view, { view_id: id, view_name: className, framework });
    view.postInit?.(options as never);
    this.active_views.set(id, className);
    framework.log(`ViewManager :: creating view ${className} with ID: ${id}`);
    return view;
  }

  /** Stores a view under a key. A previous view with that key is replaced, but not cleaned. */
  registerPersistentView(view: View, key: string): void {
    if (!isRecord(view) || key === null || key === undefined) return;
    if (view.view_id) this.active_views.delete(view.view_id);
    this.persistent_views.set(key, view);
  }

  fetchView(key: string): View | false {
    return this.persistent_views.get(key) ?? false;
  }

  /**
   * Cleans all persistent views except those with the given keys. The next look-up of a cleaned one creates a new view.
   */
  cleanPersistentViews(kept: readonly string[]): void {
    for (const [key, view] of [...this.persistent_views]) {
      if (kept.includes(key)) continue;
      this.persistent_views.delete(key);
      view.clean();
    }
  }

  setViewAsActive(view: View, args?: unknown): void {
    this.activate('setViewAsActive', view, 'render', args);
  }

  setViewAsActiveWithFunction(view: View, operationName: string, args?: unknown): void {
    this.activate('setViewAsActiveWithFunction', view, operationName, args);
  }

  grabView(viewId: string): string | false {
    return this.active_views.get(viewId) ?? false;
  }

  listActiveViews(): void {
    for (const [id, className] of this.active_views) this.framework.log(`ActiveView :: ${className} [${id}]`);
  }

  deactivateView(view: View): void {
    this.framework.log(`ZEPView :: Releasing view ( ${view.view_name} - ${view.view_id})`);
    if (view.view_id) this.active_views.delete(view.view_id);
    this.framework.unsubscribe(view);
  }

  private activate(caller: string, view: View, operationName: string, args: unknown): void {
    if (!isRecord(view)) return;
    this.active_view = view;
    const operation = (view as unknown as Record<string, unknown>)[operationName];
    if (typeof operation !== 'function') return;
    try {
      operation.apply(view, args === undefined ? [] : [args].flat());
    } catch (err) {
      const report = { fn_name: operationName, active_view: view.view_name, view_args: args, err };
      this.framework.err(`ViewManager :: ${caller} :: active view apply failed`, report);
    }
  }
}

export const ZEPViewManager = new ViewManager();
