import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { readListAnswer } from '#core/store/listAnswer';
import type { Fields } from '#core/store/storeRecord';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { templateAddress } from '#kit/views/templateConfig';
import { noDataText } from '#kit/views/viewTexts';
import { getFile } from '#workspace/templates/templateFiles';
import { isOwnAddress } from '../../browserWindows/pageAddress';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { NewestRequest } from '../../toolkit/requests/newestRequest';
import { dataFields } from '../records/dataFields';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import { PlacesTemplate } from './placesTemplate';
import './templateView.css';

/** The template decides what the page shows, so it comes from the app's package or from its own server. */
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
  /** Is the address of the template, or its markup. */
  declare templateConfig: string;
  /** Holds the records as they came. Business code may reshape those that it gets. */
  declare allRecords: Fields[];
  /** Is the template that was shown last. */
  declare templateContent?: string;
  declare private loading: NewestRequest;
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
      html: 'Loading...',
      templateConfig: basePath + file,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.allRecords = [];
    this.loading = new NewestRequest(this);
    this.drawings = 0;
    this.on('afterrender', () => this.initElements());
  }

  /** Asks for the records. */
  initElements(): void {
    this.loading.send({
      params: { ...dataFields(this), __PIGGYBACKREQUEST: 'Y' },
      take: ({ responseText }) => this.take(responseText),
      fail: () => this.giveUp('Error while fetching data for template.'),
    });
  }

  reloadData(): void {
    this.initElements();
  }

  /** Fetches the template of a view anew, and shows it there with the data. A list repeats the template. */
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
    // Business code works on the nodes as soon as it hears of them.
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
    const template = new PlacesTemplate(text);
    this.templateContent = text;
    this.update(template.apply(data) || this.noDataText);
    this.raise(VWEC.AFTER_TEMPLATE_LOAD, template, data);
  }

  /** What is on show stays. */
  private giveUp(reason: string): void {
    LOGGER.error(reason);
    if (this.templateContent === undefined) this.update(this.noDataText);
  }

  private get noDataText(): string {
    return noDataText(this.viewConf.VIEW_MD ?? {});
  }

  /** Returns whether business code has a handler, which widgets don't connect with these events. */
  private raise(event: string, ...given: unknown[]): boolean {
    this.mvConf.fireEvent(event, this, ...given);
    const handler = VWEH.getHandler(this.widgetId, event);
    if (handler) runSafely(() => handler.call(this, this, ...given));
    return Boolean(handler);
  }
}

registerType('template-view', TemplateView);
registerView('TEMPLATE', TemplateView);
publish('varnel.lib.view.TemplateViewPanel', TemplateView);
