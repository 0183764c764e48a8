import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { stringToBoolean } from '#core/values/flags';
import { isObject } from '#core/values/kinds';
import { addTextFilter } from '#kit/lists/filters/requestFields';
import { preferences } from '#metadata/preferences/preferences';
import { TextField } from '../toolkit/fields/textField';
import type { Chosen, LookupCaller, LookupDescription } from './lookup';
import { showLookupWin } from './lookupWindow';
import { type FoundRecords, hasOneRecord, RecordSearch } from './recordSearch';

/**
 * A text field that finds records of a widget's list. A single match is chosen at once, and of several the user
 * chooses one in a window. It works without a form, and a subclass handles the chosen record.
 */
export class LookupField extends TextField implements LookupCaller {
  widgetId?: string;
  bundleKey?: string;
  /** The column of the list that is searched for the typed text. */
  filterColId?: string;
  filterColType?: string;
  /** Fields of each request. */
  additionalFiltersParams?: RequestParams;
  showselectedRowsinLookUp?: LookupDescription['showselectedRowsinLookUp'];
  /** The settings of the window that was opened last. */
  lookupMetadata?: LookupDescription;
  isWindowVisible?: boolean;
  declare private records: RecordSearch;
  /** The fields that business code has given for the last search. */
  declare private givenFields: unknown;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), triggerIcon: 'flaticon-search' };
  }

  override initComponent(): void {
    super.initComponent();
    this.records = new RecordSearch(this);
  }

  /** The arrow keys don't open the list, so the button is a tab stop. */
  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { trigger } = this;
    trigger.tabIndex = 0;
    trigger.ariaLabel = frameworkText('LBL_SEARCH', 'Search');
    trigger.ariaHasPopup = 'dialog';
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'keyup', (event) => this.handleKeyDown(event));
  }

  // Subclasses override the next methods.

  /** Returns fields for the requests of one search, or nothing. */
  protected askForFields(): unknown {
    return undefined;
  }

  /** Handles the chosen record, or the ticked ones when the user has pressed a button. */
  protected take(_chosen: Chosen, _buttonId?: string): void {}

  override onTriggerClick(_event?: Event): void {
    const { widgetId } = this;
    if (!widgetId) return;
    this.givenFields = this.askForFields();
    // If the user can't type, the text is that of the last choice, and a search for it would only find this record.
    const text = this.editable === false ? '' : this.getText().trim();
    const complete = this.completeFor(text);
    this.records.searchWidget(widgetId, complete, (found) => {
      const isOpened = stringToBoolean(preferences.getLaunchLookupWithOneRecord());
      if (!isOpened && hasOneRecord(found)) this.applyLookUpDataToFields(found);
      else this.showLookupWithRecords(found, this, text);
    });
  }

  /** Searches as soon as the user has pasted a text. */
  handleKeyDown({ key, ctrlKey }: KeyboardEvent): void {
    if (ctrlKey && key.toLowerCase() === 'v') this.onTriggerTab();
  }

  onTriggerTab(): void {
    if (this.takesInput()) this.onTriggerClick();
  }

  applyLookUpDataToFields({ ALL_RECORDS: [record] = [] }: FoundRecords): void {
    this.callBackHandler(undefined, { __LOOKUP_NAME: this.widgetId, ...record });
  }

  /** Opens the list, which makes its own requests. All of them search for the text from when the window opened. */
  showLookupWithRecords(_found: unknown, _field: this, text: string): void {
    const { widgetId = '' } = this;
    this.lookupMetadata = {
      widgetId,
      lookupId: widgetId,
      scope: this,
      resourceBundleKey: VRB.getFWBundleKey(),
      reqparamshandler: this.completeFor(text),
      rowdbclickhandler: this.callBackHandler,
      multiSelectHandler: this.multislelectHandler,
      showselectedRowsinLookUp: this.getshowselectedRowsinLookUp(),
    };
    showLookupWin(this.lookupMetadata);
  }

  /** Ignores records of another lookup. */
  callBackHandler(_list: unknown, record: Chosen, _rowIndex?: number): void {
    if (record.__LOOKUP_NAME !== this.widgetId) return;
    this.take(record);
  }

  multislelectHandler(selected: Chosen, buttonId: string): void {
    if (selected.__LOOKUP_NAME !== this.widgetId) return;
    this.take(selected, buttonId);
  }

  getshowselectedRowsinLookUp(): LookupDescription['showselectedRowsinLookUp'] {
    return this.showselectedRowsinLookUp;
  }

  /** Returns a function that adds the fields of this search to a request. */
  private completeFor(text: string): (fields: RequestParams) => RequestParams {
    const { givenFields, filterColId: column, filterColType: type } = this;
    return (fields) => {
      const { additionalFiltersParams: own } = this;
      const given = isObject(givenFields) ? givenFields : {};
      const complete: RequestParams = { ...fields, ...own, ...given, IS_LOOK_UP: 'true' };
      if (!text || !column) return Object.assign(complete, own);
      addTextFilter(complete, { column, type, text });
      // The fields of this search come last and so win, but the server only reads as many filters as this number
      // says.
      const { COLUMN_COUNT } = complete;
      return Object.assign(complete, { LOOKUP_FLAG: 'true' }, own, { COLUMN_COUNT });
    };
  }
}
