import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { stringToBoolean } from '#core/values/flags';
import { isObject } from '#core/values/kinds';
import { addTextFilter } from '#kit/lists/filters/requestFields';
import { preferences } from '#metadata/preferences/preferences';
import { TriggerField } from '../toolkit/fields/triggerField';
import type { Chosen, LookupCaller, LookupDescription } from './lookup';
import { showLookupWin } from './lookupWindow';
import { type FoundRecords, hasOneRecord, RecordSearch } from './recordSearch';

/**
 * A text box that finds records of a widget's list. A single match is taken at once, and of several the user
 * chooses one in a window. It knows nothing of forms: a subclass says what becomes of the record.
 */
export class LookupField extends TriggerField implements LookupCaller {
  declare widgetId?: string;
  declare bundleKey?: string;
  /** The typed text has to stand in this column of the list. */
  declare filterColId?: string;
  declare filterColType?: string;
  /** Go with each request. */
  declare additionalFiltersParams?: RequestParams;
  declare showselectedRowsinLookUp?: LookupDescription['showselectedRowsinLookUp'];
  /** Describes the window that was opened last. */
  declare lookupMetadata?: LookupDescription;
  declare isWindowVisible?: boolean;
  declare private records: RecordSearch;
  /** Business code has given these for the last search. */
  declare private givenFields: unknown;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), triggerIcon: 'flaticon-search' };
  }

  override initComponent(): void {
    super.initComponent();
    this.records = new RecordSearch(this);
  }

  /** No key in the text opens the list, so the button is a stop of its own. */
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

  // These steps are a subclass's own.

  /** Returns fields that go with the requests of one search, or nothing. */
  protected askForFields(): unknown {
    return undefined;
  }

  /** Takes the record, or what was ticked when the user pressed the button. */
  protected take(_chosen: Chosen, _buttonId?: string): void {}

  override onTriggerClick(_event?: Event): void {
    const { widgetId } = this;
    if (!widgetId) return;
    this.givenFields = this.askForFields();
    // Where nobody can type, the text is the last choice. Asking for it would find that record alone.
    const text = this.editable === false ? '' : this.getText().trim();
    const complete = this.completeFor(text);
    this.records.searchWidget(widgetId, complete, (found) => {
      const isOpened = stringToBoolean(preferences.getLaunchLookupWithOneRecord());
      if (!isOpened && hasOneRecord(found)) this.applyLookUpDataToFields(found);
      else this.showLookupWithRecords(found, this, text);
    });
  }

  /** Whoever pastes a text wants its record. */
  handleKeyDown({ key, ctrlKey }: KeyboardEvent): void {
    if (ctrlKey && key.toLowerCase() === 'v') this.onTriggerTab();
  }

  onTriggerTab(): void {
    if (this.takesInput()) this.onTriggerClick();
  }

  applyLookUpDataToFields({ ALL_RECORDS: [record] = [] }: FoundRecords): void {
    this.callBackHandler(undefined, { __LOOKUP_NAME: this.widgetId, ...record });
  }

  /** The list makes its own requests. All of them ask for the text that was there when the window opened. */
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

  /** A record of another lookup is not for this field. */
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

  /** Returns the step that adds to the fields of a request what this search is about. */
  private completeFor(text: string): (fields: RequestParams) => RequestParams {
    const { givenFields, filterColId: column, filterColType: type } = this;
    return (fields) => {
      const { additionalFiltersParams: own } = this;
      const given = isObject(givenFields) ? givenFields : {};
      const complete: RequestParams = { ...fields, ...own, ...given, IS_LOOK_UP: 'true' };
      if (!text || !column) return Object.assign(complete, own);
      addTextFilter(complete, { column, type, text });
      // The field's own fields win, but the server reads only as many filters as this says.
      const { COLUMN_COUNT } = complete;
      return Object.assign(complete, { LOOKUP_FLAG: 'true' }, own, { COLUMN_COUNT });
    };
  }
}
