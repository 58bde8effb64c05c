import type { Framework } from '../../framework/index';
import type {
  Markup,
  TemplateId,
  TemplateManager as TemplateManagerOfFramework,
  TemplateVars,
} from '../../framework/names';
import { isRecord } from './is-record';
import { templateWriter } from './template-writer';
import { ZEPLanguage } from './zep-language';

/** A page with exactly this many templates is taken for the fallback client, and a warning is logged. */
const FALLBACK_TEMPLATE_COUNT = 749;

/** Reads all templates from the page once, and renders them by id. */
class TemplateManager implements TemplateManagerOfFramework {
  framework!: Framework;
  templates = new Map<string, string>();
  base_variables: object | false = false;
  /** Checked at the first rendering, because the language may load after the templates. */
  has_language?: boolean;

  async qInit(framework: Framework): Promise<true> {
    this.framework = framework;
    const container = document.getElementById('template_container');
    if (!container?.childElementCount) throw 'empty_template_container';
    for (const { id, innerHTML } of container.children) this.templates.set(id, innerHTML);
    if (this.templates.size === FALLBACK_TEMPLATE_COUNT) {
      const count = container.childElementCount;
      framework.warn(`ZEPTemplateManager :: Fallback Client template count, ${count} numElements parsed.`);
    }
    container.remove();
    return true;
  }

  /** Renders a template. This adds the global texts to the caller's own `game_lang` if there is one. */
  html(templateId: TemplateId, vars: TemplateVars = []): Markup {
    const merged: { game_lang?: object } = Object.assign({}, this.base_variables, ...[vars].flat());
    this.has_language ??= this.framework.isModuleLoaded('ZEPLanguage');
    if (this.has_language) {
      const texts = isRecord(merged.game_lang) ? merged.game_lang : {};
      merged.game_lang = Object.assign(texts, { global: ZEPLanguage.getDictionary('global') });
    }
    return templateWriter.render(this.find(templateId), merged, (id) => this.find(id)) as Markup;
  }

  private find(id: string): string {
    const template = this.templates.get(id);
    if (template === undefined) {
      const report = { template_count: this.templates.size, template_id: id };
      this.framework.err('Template Manager :: Unable to locate template', report);
    }
    return template ?? '';
  }

  getTemplate(templateId: TemplateId): string | false {
    return this.templates.get(templateId) ?? false;
  }

  /** Sets variables for all templates. The variables of each call override them. */
  setBaseTemplateVariableObject(variables: object): void {
    this.base_variables = variables;
  }

  getBaseTemplateVariableObject(): object | false {
    return this.base_variables;
  }
}

export const ZEPTemplateManager = new TemplateManager();
