import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { readListAnswer } from '#core/store/listAnswer';
import type { Fields } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import { templateEntries } from '#kit/leaving/templateEntries';
import { templateAddress } from '#kit/views/templateConfig';
import { noDataText } from '#kit/views/viewTexts';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { getFile } from '#workspace/templates/templateFiles';
import { isOwnAddress } from '../../browserWindows/pageAddress';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { barButtons } from '../barButtons';
import { RecordRequest } from '../records/recordRequest';
import { requestSource } from '../records/requestSource';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import { PlaceholderTemplate } from './placeholderTemplate';
import './templateView.css';

/**
 * Says whether a file comes from the app's package or from its own server. The template decides what the page shows,
 * so no other source is allowed.
 */
function isOwnFile(address: string): boolean {
  const packageFolder = new URL('.', document.baseURI).href;
  return new URL(address, packageFolder).href.startsWith(packageFolder) || isOwnAddress(address);
}

/** Shows the records of a widget through the template that the metadata names. */
export class TemplateView extends Panel implements ViewOperations {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ViewSettings['mvConf'];
  declare mvh: ViewSettings['mvh'];
  /** The address of the template, or its markup. */
  declare templateConfig: string;
  /** The records as the server has sent them. Business code gets copies, which it may change. */
  declare allRecords: Fields[];
  /** The template that was shown last. */
  templateContent?: string;
  declare private loading: RecordRequest;
  declare private drawings: number;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: ViewSettings): object {
    const { file, basePath } = templateAddress(settings.viewConf.VIEW_MD?.TEMPLATE_CONFIG, 'ext');
    return {
      ...super.derive(settings),
      header: false,
      cls: 'vq-template-view',
      autoScroll: true,
      autoWidth: true,
      html: frameworkText('LBL_LOADING_VIEW', 'Loading...'),
      templateConfig: basePath + file,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.allRecords = [];
    this.loading = new RecordRequest(this, () => this.reloadData());
    this.drawings = 0;
    this.on('afterrender', () => {
      askAboutRows(this, templateEntries(this.contentElement, barButtons));
      this.initElements();
    });
  }

  /** Loads the records. */
  initElements(): void {
    this.loading.send({
      params: viewRequest(desktopRequests.template, requestSource(this)),
      take: ({ responseText }) => this.take(responseText),
      // The notice of the failed load replaces the text that it was loading.
      fail: () => {
        LOGGER.error('Error while fetching data for template.');
        if (this.templateContent === undefined) this.update('');
      },
    });
  }

  reloadData(): void {
    this.initElements();
  }

  /** Loads the template of a view again, and shows the data with it. A list repeats the template. */
  applyDataToTemplate(view: TemplateView, data: object): void {
    view.applyData(data);
  }

  updateHeight(height: number): void {
    this.setHeight(height);
  }

  private take(text: string): void {
    let records: Fields[];
    try {
      ({ records } = readListAnswer(JSON.parse(text)));
    } catch {
      this.giveUp('Error while fetching data for template.');
      return;
    }
    this.allRecords = structuredClone(records);
    const { drawings } = this;
    const hasHandler = this.raise(VWEC.BEFORE_TEMPLATE_LOAD, records);
    if (!hasHandler && this.drawings === drawings) this.applyData(records);
  }

  private applyData(data: object): void {
    const number = ++this.drawings;
    const isCurrent = () => !this.isDestroyed && number === this.drawings;
    // Business code works on the elements as soon as it is called.
    const show = async (text: string) => {
      await loadCleaner();
      if (isCurrent()) this.drawTemplate(text, data);
    };
    const fail = () => {
      if (isCurrent()) this.giveUp('Error while reading a template file');
    };
    const { templateConfig } = this;
    if (templateConfig.includes('<')) show(templateConfig);
    else if (templateConfig && isOwnFile(templateConfig)) getFile(templateConfig, show, fail);
    else fail();
  }

  private drawTemplate(text: string, data: object): void {
    const template = new PlaceholderTemplate(text);
    this.templateContent = text;
    const content = element('div', { class: 'vq-template' });
    const hasContent = template.drawInto(content, data);
    this.update(hasContent ? content : this.noDataText);
    keepChoicesApart(this, this.contentElement);
    this.raise(VWEC.AFTER_TEMPLATE_LOAD, template, data);
  }

  /** Logs a failure. The view stays as it is. */
  private giveUp(reason: string): void {
    LOGGER.error(reason);
    if (this.templateContent === undefined) this.update(this.noDataText);
  }

  private get noDataText(): string {
    return noDataText(this.viewConf.VIEW_MD ?? {});
  }

  /**
   * Calls the handler of business code, which the widget doesn't do for these events. Returns whether there is one
   * that has done its work.
   */
  private raise(event: string, ...given: unknown[]): boolean {
    this.mvConf.fireEvent(event, this, ...given);
    const handler = VWEH.getHandler(this.widgetId, event);
    if (!handler) return false;
    return Boolean(runSafely(() => [handler.call(this, this, ...given)]));
  }
}

registerType('template-view', TemplateView);
registerView('TEMPLATE', TemplateView);
publish('varnel.lib.view.TemplateViewPanel', TemplateView);
