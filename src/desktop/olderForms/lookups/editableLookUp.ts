import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { htmlDecode } from '#core/values/texts';
import { isTypingOutside } from '#kit/document/forms/typingOutside';
import { afterPress } from '#kit/document/gestures/afterPress';
import { addTextFilter } from '#kit/lists/filters/requestFields';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { LookupDescription } from '../../lookups/lookup';
import { showLookupWin } from '../../lookups/lookupWindow';
import { type FoundRecords, hasOneRecord, RecordSearch } from '../../lookups/recordSearch';
import { registerType } from '../../toolkit/base/component';
import { controlInUse } from '../../toolkit/masks/mask';
import { LookupBox, type LookupBoxSettings } from './lookupBox';
import { pressLookup } from './lookupButton';

interface FilteredList extends LookupDescription {
  /** The typed text has to stand in this column, whose value the field takes from a single match. */
  filterColumn?: string;
  filterType?: string;
  /** Is false while the list shows all records. */
  IS_FILTER_FORM?: boolean;
}

interface EditableLookUpSettings extends LookupBoxSettings {
  lookupMetadata?: FilteredList;
}

/**
 * Searches a list for the typed text when the user leaves it or presses the button. The screen takes a single match
 * at once, and of several the user chooses one in a window.
 */
export class EditableLookUp extends LookupBox {
  override lookupMetadata?: FilteredList;
  /** Is false from a refusal until the user comes back to the text, or the mark goes. */
  declare submittable: boolean;
  declare private records: RecordSearch;
  /** No search is due for this text: the server has answered one, or the text comes from code. */
  declare private settledText: string;
  /** The text of the newest search. */
  private searchedText?: string;
  /** The user has to choose a match once they have left the text in which they type. */
  declare private isChoiceDue: boolean;

  constructor(settings?: EditableLookUpSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    const { text, button } = this;
    this.submittable = true;
    this.settledText = '';
    this.isChoiceDue = false;
    this.records = new RecordSearch(this);
    for (const event of ['focus', 'valid']) {
      text.on(event, () => {
        this.submittable = true;
      });
    }
    text.on('blur', () => {
      // The mask of a search also takes the focus. A second search would end the first, and begin the next one.
      const known = this.records.isWaiting ? this.searchedText : this.settledText;
      // A user who goes on typing elsewhere must not lose a letter to the mask. After a press, it says that they have to wait.
      const isTypingOn = controlInUse().matches('input, textarea');
      if (this.getValue() !== known) this.search(isTypingOn ? { IGNORE_MASKING: 'Y' } : {});
      this.fireEvent('afterblur', this);
    });
    this.on('afterblur', () => this.judgeLeftText());
    // A press that took the focus would start a search, which covers the button before the click.
    button.on('render', () => {
      this.listen(button.element, 'mousedown', (event) => event.preventDefault());
    });
  }

  /** True while the list is searched. Its answer may replace the text, or have the user choose. */
  get isSearching(): boolean {
    return this.records.isWaiting || this.isChoiceDue;
  }

  override markInvalid(message?: string): void {
    super.markInvalid(message);
    this.submittable = false;
  }

  /** Has a further function change the fields of each request, after those that do so already. */
  updateMetaData({ reqparamshandler: further }: Pick<LookupDescription, 'reqparamshandler'>): void {
    const { lookupMetadata: list } = this;
    if (!list || !further) return;
    const { reqparamshandler: earlier } = list;
    list.reqparamshandler = (fields) => {
      const changed = earlier ? earlier.call(list.scope, fields) : fields;
      further.call(this, changed ?? fields);
      return changed;
    };
    // The screen may use its description again.
    this.own(() => {
      list.reqparamshandler = earlier;
    });
  }

  /** The list in the window asks for the text that the field has at that moment. */
  updateLookupMetadataWithFilter(): void {
    this.updateMetaData({
      reqparamshandler: (fields) => {
        this.addFilter(fields);
        return Object.assign(fields, { LOOKUP_FLAG: 'true' });
      },
    });
  }

  callLookupAjax(fields: RequestParams): void {
    const text = this.getValue();
    this.searchedText = text;
    this.isChoiceDue = false;
    this.records.search(fields, (found) => {
      // A text that the user has corrected meanwhile is searched when they leave it.
      if (this.getValue() === text) this.takeFound(found, 'IGNORE_MASKING' in fields);
    });
  }

  protected override pressButton(): void {
    if (this.readOnly) return;
    const list = pressLookup(this);
    if (list?.filterColumn) this.search();
    else if (list) showLookupWin(Object.assign(list, { IS_FILTER_FORM: false }));
  }

  protected override takeFilled(): void {
    this.settledText = this.getValue();
    this.changeFn();
  }

  private search(marks?: RequestParams): void {
    const { lookupMetadata: list } = this;
    if (!list?.filterColumn) return;
    const { widgetId } = list;
    const start = viewRequest(desktopRequests.olderLookup, {
      widgetId,
      fields: { LOOKUP_FLAG: false },
    });
    const given = list.reqparamshandler ? list.reqparamshandler.call(list.scope, start) : start;
    // The screen can call the search off.
    if (!given) return;
    const fields = { ...start, ...given, ...marks };
    this.addFilter(fields);
    this.callLookupAjax(fields);
  }

  private addFilter(fields: RequestParams): void {
    const { filterColumn: column, filterType: type } = this.lookupMetadata ?? {};
    if (column && !this.isBlank()) addTextFilter(fields, { column, type, text: this.getValue() });
  }

  private takeFound(found: FoundRecords, isQuiet: boolean): void {
    const { lookupMetadata: list } = this;
    if (!list?.filterColumn) return;
    this.settledText = this.getValue();
    const record = hasOneRecord(found) && found.ALL_RECORDS?.[0];
    if (!record) {
      this.updateLookupMetadataWithFilter();
      if (isQuiet) this.showAfterTyping(list);
      else showLookupWin(list);
      return;
    }
    const { scope, lookupId, rowdbclickhandler } = list;
    const value = record[list.filterColumn];
    const marked = { ...record, __LOOKUP_NAME: lookupId };
    runSafely(() => rowdbclickhandler?.call(scope, value, marked, value));
    // The server writes character references into the texts of lists.
    this.setValue(htmlDecode(value));
  }

  /** The window would take the rest of what the user types elsewhere, such as the last digits of an amount. */
  private showAfterTyping(list: FilteredList): void {
    const focused = document.activeElement as HTMLInputElement;
    if (!isTypingOutside(this.element) || !focused.value) {
      showLookupWin(list);
      return;
    }
    this.isChoiceDue = true;
    const show = () => {
      if (!this.isChoiceDue || this.isDestroyed) return;
      this.isChoiceDue = false;
      showLookupWin(list);
    };
    this.listen(focused, 'focusout', () => afterPress(show), { once: true });
  }

  private judgeLeftText(): void {
    if (this.required && !this.isBlank()) this.judge();
    this.blurFunction?.();
  }
}

registerType('quorvel-editablelookup', EditableLookUp);
publish('vq.formelement.EditableLookUp', EditableLookUp);
