import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { apply } from '#core/values/copy';
import { $ } from '#kit/document/jquery';
import {
  columnOf,
  isDateCell,
  MODEL_DELIM,
  nameCell,
  prepareDateCell,
  readCell,
  resetCell,
  writeCell,
} from './cells';
import { columnLabel } from './columnLabel';
import { invalidNumber, judgeCell } from './faults';
import { momentText } from './moments';
import { takesTyped, withPoint } from './numberText';
import { type GridModel, setModelData, splitId } from './recording';
import { countClauses, followSwitches } from './rowState';
import './cells.css';

declare global {
  interface VqUtil {
    EnableInlineEdit: typeof EnableInlineEdit;
  }
}

export interface InlineEditConfig {
  /** All elements of the table with `data-monitorChanges`. */
  containerElement: JQuery | ArrayLike<Element>;
  /** The grid writes into this object, and the screen reads it. */
  modelData: GridModel;
  widgetId: string;
}

/** The argument for the handler of a single column, which runs in place of the recording. */
export interface ColumnChange {
  elem: Element;
  scope: EnableInlineEdit;
  event: JQuery.TriggeredEvent;
  setModelData: typeof setModelData;
}

/** The namespace of the listeners. A newer grid over the same cells removes those of an older one. */
const own = '.inlineEdit';

/**
 * Lets the user edit the cells of a drawn table. Changes are kept in the screen's model, so a later drawing can show
 * those that are not saved yet.
 */
export class EnableInlineEdit {
  declare containerElement: InlineEditConfig['containerElement'];
  declare modelData: GridModel;
  declare widgetId: string;
  formValid = true;
  /** The reason why the last check has failed, for the screen's dialog. */
  faultMessage = '';

  constructor(config: InlineEditConfig) {
    apply(this, config);
    const { cells } = this;
    for (const cell of cells) {
      if (isDateCell(cell)) prepareDateCell(cell);
      nameCell(cell, columnLabel(cell, splitId(cell.getAttribute('data-pk-id'))[1]));
    }
    $(cells).off(own);
    this.listenModelChanges(cells);
    this.listenToTyping(cells);
  }

  /** Shows the drawn values, and the unsaved changes over them. */
  upDateScreenViewData(): void {
    const { cells, modelData } = this;
    const byId = new Map(cells.map((cell) => [cell.getAttribute('data-pk-id'), cell]));
    cells.forEach(resetCell);
    for (const [rowId, entry] of Object.entries(modelData)) {
      if (!entry.dataModified) continue;
      for (const [column, value] of Object.entries(entry)) {
        const cell = byId.get(rowId + MODEL_DELIM + column);
        if (cell) writeCell(cell, value);
      }
    }
    followSwitches(cells);
    countClauses(cells);
  }

  /** Replaces the options of a column's drop-downs. The first list has their texts, and the second their values. */
  updateCombo(itemId: string, texts: readonly string[], values: readonly string[]): void {
    for (const cell of this.cells) {
      if (cell.getAttribute('data-item-id') !== itemId) continue;
      cell.replaceChildren(...texts.map((text, index) => new Option(text, values[index])));
    }
  }

  /** Checks every open cell, so that the user sees all faults at once. */
  isFormValid(): boolean {
    const faults = this.cells.map(judgeCell).filter(Boolean);
    const isEmptyCell = faults.some((fault) => fault !== invalidNumber());
    this.faultMessage = isEmptyCell ? 'Please fill all required fields' : (faults[0] ?? '');
    return faults.length === 0;
  }

  private get cells(): Element[] {
    return Array.from(this.containerElement ?? []);
  }

  private listenModelChanges(cells: Element[]): void {
    const recorded = cells.filter((cell) => cell.hasAttribute('data-model'));
    // The inputs inside a date cell have change events of their own.
    $(recorded.filter((cell) => !isDateCell(cell))).on(`change${own}`, (event) =>
      this.offerChange(event),
    );
    $(recorded.filter((cell) => cell.hasAttribute('DTPicker'))).on(`dp.change${own}`, (event) => {
      const { date } = event as unknown as { date: Date | false };
      event.type = 'DTPicker';
      setModelData.call(this, event, date && momentText(date));
    });
  }

  /** A column's own handler decides whether the change is recorded. */
  private offerChange(event: JQuery.TriggeredEvent): void {
    const elem = event.currentTarget as Element;
    // A copied number often has blanks around it.
    if (elem.hasAttribute('vtype')) writeCell(elem, withPoint(String(readCell(elem)).trim()));
    const handler = VWEH.getHandler(`${this.widgetId}_${columnOf(elem)}`, VWEC.WUX_CHANGE);
    if (handler) handler({ elem, scope: this, event, setModelData } satisfies ColumnChange);
    else setModelData.call(this, event);
  }

  private listenToTyping(cells: Element[]): void {
    const numbers = cells.filter((cell) => cell.hasAttribute('vtype'));
    $(numbers).on(`beforeinput${own}`, ({ target, originalEvent }) => {
      const { inputType, data } = originalEvent as InputEvent;
      // Composed and pasted text can't be refused here. The check before a save finds it.
      if (inputType !== 'insertText') return;
      const { value, selectionStart, selectionEnd } = target as HTMLInputElement;
      const around = value.slice(0, selectionStart ?? 0) + value.slice(selectionEnd ?? 0);
      const vtype = (target as Element).getAttribute('vtype') ?? '';
      if (!takesTyped(vtype, withPoint(around), withPoint(data ?? ''))) {
        originalEvent?.preventDefault();
      }
    });
    const judged = cells.filter((cell) => cell.matches('[required], [vtype]'));
    $(judged).on(`focusout${own}`, ({ currentTarget }) => {
      if (judgeCell(currentTarget)) this.formValid = false;
    });
  }
}

vq.util.EnableInlineEdit = EnableInlineEdit;
