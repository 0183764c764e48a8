/*
 * Draws a form from a template in the view's metadata, with the records of a request or without
 * values. Both ways end in `show`, which replaces the content of one lasting area and raises the
 * loaded event after a delay. Clicks and changes are caught on that area, so they keep working
 * after each redraw, and go to the widget's listener with the item's id. Calls that business code
 * makes by item id pass to `FormFields`, which works on the same area.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { isObject } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { fieldValue } from '#kit/document/forms/fieldValue';
import { steadyTaps } from '#kit/document/gestures/steadyTaps';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { stayOnPage } from '#kit/document/templates/templateForms';
import { askAboutFields } from '#kit/leaving/askAboutEntries';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { Delays } from '../shared/delays';
import { marked } from '../shared/recordMarks';
import { RecordPages } from '../shared/recordPages';
import { drawEmpty, drawRecords } from '../shared/recordTemplate';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, viewHeading } from '../shared/viewParts';
import { WebView } from '../shared/webView';
import { FormFields, type FormModel, type Found } from './formFields';
import './formView.css';

/** In milliseconds. Business code has the view by then. */
const loadedDelay = 100;

/** Shows a form that the view's metadata holds as a template. The widget's listener works it by item ids. */
export class FormView extends WebView {
  declare divClass: string;
  declare templateConfig: string;
  declare private area: HTMLElement;
  declare private fields: FormFields;
  declare private delays: Delays;
  /** Business code hears that the form has loaded. */
  declare private isOpening: boolean;
  /** Undefined in a form that loads no data. */
  private records?: RecordPages;

  override initialize(): void {
    const { elem, md, WIDGET_ID, id } = this;
    const { TEMPLATE_CONFIG = '', FLD_AUTOLOAD_IND } = md.getViewMD() ?? {};
    this.templateConfig = TEMPLATE_CONFIG;
    this.divClass = `${WIDGET_ID}__TEMPLATE_${id}`;
    this.delays = new Delays(this);
    this.area = element('div', { class: `${this.divClass} web-form` });
    this.fields = new FormFields(this.area);
    const parts = [...viewHeading(this), this.area];
    // The heading and the area are appended straight to `elem`, beside the mounted view element,
    // so the view has to remove them itself when it ends.
    this.own(() => void $(parts).remove());
    steadyTaps(this.area);
    listen(this, this.area, 'click', marked.action, (event) => this.handleClick(event));
    listen(this, this.area, 'change', marked.input, (event) => this.handleInputChange(event));
    listen(this, this.area, 'submit', stayOnPage);
    this.isOpening = false;
    askAboutFields(this, { area: this.area, fields: marked.input, buttons: marked.action });
    // Only an explicit 'N' turns loading off. With no metadata or no flag, the form requests its
    // data.
    const isStatic = FLD_AUTOLOAD_IND === 'N';
    const request = isStatic ? {} : viewRequest(webRequests.address, this.requestSource);
    this.mount(createViewElement(this));
    elem.append(...parts);
    // On this path `records` stays undefined, which makes a later `reloadData` do nothing.
    if (isStatic) this.loadStaticTemplate();
    else {
      const show = (records: StoreRecord[]) => this.loadData(records);
      this.records = new RecordPages(this, { request, place: this.area, show });
      this.store = this.records.store;
    }
  }

  reloadData(): void {
    this.records?.reload();
  }

  /**
   * An answer without records still shows a form that the user can fill in. For example, `[]`
   * leads through `loadStaticTemplate` to `show` with a single fragment.
   */
  loadData(records: StoreRecord[]): void {
    if (records.length === 0) this.loadStaticTemplate();
    else drawRecords(this, this.templateConfig, records, (drawn) => this.show(drawn));
  }

  /** Shows the template without values. */
  loadStaticTemplate(): void {
    drawEmpty(this, this.templateConfig, (drawn) => this.show([drawn]));
  }

  /**
   * `currentTarget` is the marked element even if the click landed on something inside it, so the
   * id is found there. The id goes out twice, the second time in the place where a change event
   * carries its value.
   */
  handleClick({ currentTarget }: { currentTarget: Element }): void {
    const itemId = currentTarget.getAttribute('ITEM_ID');
    this.viewConf.raiseEvent(VWEC.WUX_CLICK, itemId, itemId);
  }

  /** For a box, the value tells whether it is ticked. */
  handleInputChange({ currentTarget }: { currentTarget: Element }): void {
    const value = fieldValue(currentTarget as HTMLInputElement);
    this.viewConf.raiseEvent(VWEC.WUX_CHANGE, currentTarget.getAttribute('ITEM_ID'), value);
  }

  findField(itemId: string): Found {
    return this.fields.find(itemId);
  }

  isCheckbox(item: Found): boolean {
    return this.fields.isCheckbox(item);
  }

  isRadio(item: Found): boolean {
    return this.fields.isRadio(item);
  }

  isSelect(item: Found): boolean {
    return this.fields.isSelect(item);
  }

  getModel(): FormModel {
    return this.fields.read();
  }

  setValue(itemId: string, value: unknown): void {
    this.fields.write(itemId, value);
  }

  /**
   * Anything but an object is ignored. Entries are written one by one in their own order, and
   * items that the model does not name are not touched: `{ A: 1 }` leads to the single call
   * `setValue('A', 1)`.
   */
  setModel(model: unknown): void {
    if (!isObject(model)) return;
    for (const [itemId, value] of Object.entries(model)) this.setValue(itemId, value);
  }

  updateComboRawStore(itemId: string, labels: string[], values: string[]): void {
    this.fields.offer(itemId, labels, values);
  }

  markInvalid(itemId: string, message: string): void {
    this.fields.mark(itemId, message);
  }

  clearInvalid(itemId: string): void {
    this.fields.clear(itemId);
  }

  /**
   * While the loaded event runs, the form has been on the page for at least 100 ms and the user
   * may already be typing, so focus takes the more careful way. A call at another time focuses
   * directly.
   */
  setFocus(itemId: string): void {
    if (this.isOpening) this.fields.focusUnlessTyping(itemId);
    else this.fields.focus(itemId);
  }

  setVisibleFields(itemId: string, isShown?: unknown): void {
    this.fields.show(itemId, isShown);
  }

  /** The answer to what the user has sent may come after the form has gone, and business code empties it then, too. */
  protected override forgetMembers(): void {}

  /**
   * Runs for each drawing, so business code hears the loaded event again after a reload and can
   * fill in its values anew. `isOpening` is true only during the synchronous call of the
   * listeners; work that they postpone counts as a normal call.
   */
  private show(drawn: DocumentFragment[]): void {
    replaceContent(this.area, ...drawn);
    this.delays.run(loadedDelay, () => {
      this.isOpening = true;
      this.viewConf.raiseEvent(VWEC.FORM_LOADED);
      this.isOpening = false;
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'FORM' }, FormView);
publish('vq.lib.view.formview', FormView);
