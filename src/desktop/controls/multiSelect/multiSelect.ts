import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isArray } from '#core/values/kinds';
import '../../toolkit/bars/toolbar';
import { registerType } from '../../toolkit/base/component';
import type { Size } from '../../toolkit/base/sizes';
import { Button } from '../../toolkit/buttons/button';
import { type EntrySource, openEntries } from '../../toolkit/data/entries';
import type { Row } from '../../toolkit/data/row';
import type { Store } from '../../toolkit/data/store';
import { Field } from '../../toolkit/fields/field';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { addHiddenInput } from '../../toolkit/fields/hiddenInput';
import { ListView } from '../../toolkit/lists/listView';
import { Panel } from '../../toolkit/panel/panel';
import { ux } from '../../ux';
import { allowEntryDrags, EntryDragZone, EntryDropZone } from './entryDrags';
import './multiSelect.css';

export interface MultiSelectSettings extends FieldSettings {
  store?: EntrySource;
  valueField?: string;
  displayField?: string;
  /** The separator between the values of selected entries. */
  delimiter?: string;
  /** True if only one entry can be selected at a time. */
  singleSelect?: boolean;
  minSelections?: number;
  minSelectionsText?: string;
  maxSelections?: number;
  maxSelectionsText?: string;
  draggable?: boolean;
  droppable?: boolean;
  dragGroup?: string | string[];
  dropGroup?: string | string[];
  /** True if the user can drag the entries into another order. */
  ddReorder?: boolean;
  appendOnly?: boolean;
}

/** The height of the title bar and of the bar below the list. */
const barHeights = 60;

/** A list of entries in a frame. Its value consists of the selected entries' values. */
export class MultiSelect extends Field {
  // Server scripts find these by the list's class.
  static readonly DragZone = EntryDragZone;
  static readonly DropZone = EntryDropZone;

  declare store: Store;
  declare valueField: string;
  declare displayField: string;
  declare delimiter: string;
  singleSelect?: boolean;
  minSelections?: number;
  minSelectionsText?: string;
  maxSelections?: number;
  maxSelectionsText?: string;
  draggable?: boolean;
  droppable?: boolean;
  dragGroup?: string | string[];
  dropGroup?: string | string[];
  ddReorder?: boolean;
  appendOnly?: boolean;

  declare view: ListView;
  /** The panel of the list, and below it one with a bar for the number of entries. */
  declare frame: Panel;
  declare listPanel: Panel;
  declare countBar: Panel;
  declare private count: Button;
  private writeHiddenInput?: () => void;

  constructor(settings?: MultiSelectSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), holdsList: true, delimiter: ',', width: 200, height: 200 };
  }

  override initComponent(): void {
    super.initComponent();
    Object.assign(this, openEntries(this, this.store, this));
    this.view = new ListView({
      store: this.store,
      displayField: this.displayField,
      selection: this.singleSelect ? 'single' : 'multi',
      selectedClass: 'ux-mselect-selected',
    });
    this.createFrame();
    this.view.select(this.findRows(this.value));
    this.listen(this.view, 'selectionchange', () => this.writeHiddenInput?.());
    this.listen(this.frame, 'titlechange', () => this.setFieldLabel(this.fieldLabel ?? ''));
    this.listen(this.view, 'beforeclick', () => this.takesInput());
    this.listen(this.view, 'click', (...told) => {
      // A press that may begin a drag doesn't move the focus, so the click does.
      this.input?.focus({ preventScroll: true });
      this.noteSelection();
      this.fireEvent('click', ...told);
    });
    this.listen(this.view, 'dblclick', (...told) => this.fireEvent('dblclick', ...told));
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    this.element.classList.add('vq-multi-select');
    this.writeHiddenInput = addHiddenInput(this);
    this.view.element = document.createElement('div');
    this.input = this.view.element;
    super.onRender(parent, before);
    this.frame.render(this.element);
  }

  override initEvents(): void {
    super.initEvents();
    this.writeHiddenInput?.();
    allowEntryDrags(this);
  }

  override doLayout(): void {
    this.frame.doLayout();
  }

  override setSize(width?: Size, height = this.height): void {
    // Code that hides the bar gives its height to the list, so a change of the width alone must not set it again.
    if (height !== this.height) this.listPanel.setHeight(Number(height) - barHeights);
    super.setSize(width, height);
  }

  override onEnable(): void {
    super.onEnable();
    this.view.enable();
    this.writeHiddenInput?.();
  }

  override onDisable(): void {
    super.onDisable();
    this.view.disable();
    this.writeHiddenInput?.();
  }

  /** Returns the values in the order of selection. They can be read from another field of the entries. */
  override getValue(field = this.valueField): string {
    return this.view
      .getSelectedRecords()
      .map((row) => row.get(field))
      .join(this.delimiter);
  }

  /** Selects the entries with these values: a list, or a text such as "A,B". Unknown values are skipped. */
  override setValue(value: unknown): this {
    this.view.select(this.findRows(value));
    super.setValue(value);
    if (!this.isBlank(value)) this.validate();
    return this;
  }

  /** Returns the entries with these values, in the order of the values. */
  findRows(value: unknown): Row[] {
    const keys = isArray(value) ? value : String(value ?? '').split(this.delimiter);
    return keys.map((key) => this.findRow(String(key))).filter((row) => row !== undefined);
  }

  /** Deselects all entries. */
  override reset(): void {
    this.isEdited = false;
    this.setValue('');
    this.clearInvalid();
  }

  override getErrors(selected: unknown): string[] {
    const { length } = selected as unknown[];
    const { minSelections = 0, maxSelections = Number.POSITIVE_INFINITY } = this;
    if (!length) return super.getErrors(selected);
    if (length < minSelections) {
      const text = frameworkText('ERR_MIN_SELECTIONS', 'Select at least {0}.');
      return [format(this.minSelectionsText ?? text, minSelections)];
    }
    if (length > maxSelections) {
      const text = frameworkText('ERR_MAX_SELECTIONS', 'Select at most {0}.');
      return [format(this.maxSelectionsText ?? text, maxSelections)];
    }
    return [];
  }

  /** Shows the number of entries in the bar below the list, from now on. */
  showCount(): void {
    const show = () => this.count.setText(String(this.store.getCount()));
    for (const event of ['add', 'remove', 'datachanged', 'clear']) {
      this.listen(this.store, event, show);
    }
    show();
  }

  /** Runs when the user has changed the selection. */
  noteSelection(): void {
    this.isEdited = true;
    this.validate();
    this.tellChange();
  }

  /** Without a label, the title of the frame names the list. */
  protected override getSpokenName(): string | undefined {
    return this.fieldLabel || this.frame.title;
  }

  protected override getCheckedValue(): unknown {
    return this.view.getSelectedRecords();
  }

  protected override destroyChildren(): void {
    this.frame.destroy();
  }

  private createFrame(): void {
    this.listPanel = new Panel({
      height: Number(this.height) - barHeights,
      autoScroll: true,
      bodyCls: 'ux-mselect',
      items: this.view,
    });
    this.count = new Button({ text: '', disabled: true, cls: 'vq-entry-count' });
    this.countBar = new Panel({ cls: 'vq-entry-bar', tbar: [this.count] });
    this.frame = new Panel({
      title: frameworkText('LBL_COUNT', 'Count'),
      border: true,
      items: [this.listPanel, this.countBar],
    });
  }

  private findRow(key: string): Row | undefined {
    if (key === '') return undefined;
    const { rows } = this.store;
    const keyOf = (row: Row) => String(row.get(this.valueField) ?? '');
    return (
      rows.find((row) => keyOf(row) === key) ??
      rows.find((row) => keyOf(row).toLowerCase() === key.toLowerCase())
    );
  }
}

declare global {
  interface VqUx {
    MultiSelect: typeof MultiSelect;
  }
}

registerType('multiselect', MultiSelect);
ux.MultiSelect = MultiSelect;
