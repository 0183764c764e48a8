import { vi } from 'vitest';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import 'templates:jqtbs_UITEMPLATES';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { vq } from '#core/root';
import '#kit/document/menus/contextMenu';
import '#kit/templateHelpers/helpers';
import { preferences } from '#metadata/preferences/preferences';
import { answerData } from '#test/answerData';
import '#workspace/templates/templateManager';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export { requestsSent } from '#test/answerData';

/** Passes the events of a view to business code, as the app of a widget does. */
export const ownerOf = (WIDGET_ID: string) => ({
  WIDGET_ID,
  raiseEvent(event: string, ...given: unknown[]): unknown[] {
    const handler = VWEH.getHandler(WIDGET_ID, event);
    return handler ? [handler.apply(this, given)] : [];
  },
});

/**
 * Returns what the app of a widget passes to its view, with an element on a page that is empty
 * except for its footer.
 */
export function viewSettings(viewMd: ViewMetadata, widgetId = 'W8') {
  document.body.innerHTML = '<main></main><footer id="FOOTER_DIV"></footer>';
  const md = Object.assign(new WidgetMetadata({ VIEW_MD: viewMd }), { WIDGET_ID: widgetId });
  const elem = document.querySelector('main') as HTMLElement;
  return { md, viewConf: ownerOf(widgetId), elem, widgetInitialized: true };
}

/** Provides precompiled templates, as on the phone. */
export function usePrecompiledTemplates(): void {
  preferences.setLoadCompiledTemplate(true);
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
}

/** Delays the results of one template until it is released, as if its file were still loading. */
export function holdTemplate(file: string) {
  const { templateManager } = vq;
  const drawings: (() => void)[] = [];
  const make = templateManager.createTemplate.bind(templateManager);
  const spy = vi.spyOn(templateManager, 'createTemplate').mockImplementation((name, ...given) => {
    const template = make(name, ...given);
    const hold = <Given extends unknown[]>(draw: (...given: Given) => void) =>
      name === file ? (...rest: Given) => void drawings.push(() => draw(...rest)) : draw;
    template.getTemplate = hold(template.getTemplate.bind(template));
    template.getRawTpl = hold(template.getRawTpl.bind(template));
    return template;
  });
  const release = () => {
    spy.mockRestore();
    for (const draw of drawings) draw();
  };
  return { drawings, release };
}

/** Answers each data request with the next list of records. The last one is repeated. */
export const answerRecords = (...lists: object[][]): Promise<void> =>
  answerData(...lists.map((records) => ({ records })));

/** Answers data requests only once the test has called `releaseAnswers`. */
export const holdRecords = (records: object[]): Promise<void> =>
  answerData({ records, held: true });
