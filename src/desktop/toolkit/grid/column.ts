import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { formatData } from '#device/display/formatData';
import { contentMarkup } from '#kit/document/markup/cleanMarkup';
import { engine } from '#workspace/templates/engine';
import { Emitter, type EmitterSettings } from '../base/emitter';
import type { Content } from '../base/setContent';
import { createTypeTable, type TypedSettings } from '../base/types';
import type { Row } from '../data/row';
import type { Store } from '../data/store';
import type { Field } from '../fields/field';
import type { FieldSettings } from '../fields/fieldTypes';

/** The look of a cell, to which a renderer may add classes and a tip. */
export interface CellLook {
  css: string;
  tip?: string;
}

/** Returns the content of a cell. A text is markup, unless it is the value itself. */
export interface Renderer {
  (
    value: unknown,
    cell: CellLook,
    record: Row,
    row: number,
    column: number,
    store?: Store,
    grid?: unknown,
  ): Content;
  /** True if no text is markup. The renderers of our own types of columns are of this kind. */
  returnsText?: boolean;
}

export interface ColumnSettings extends EmitterSettings, TypedSettings {
  id?: string;
  header?: string;
  tooltip?: string;
  /** The field of the records that the column shows. */
  dataIndex?: string;
  width?: number;
  hidden?: boolean;
  hideable?: boolean;
  sortable?: boolean;
  resizable?: boolean;
  fixed?: boolean;
  hasMenu?: boolean;
  align?: string;
  css?: string;
  cellCls?: string;
  locked?: boolean;
  lockfixed?: boolean;
  moveable?: boolean;
  parentId?: string;
  /** Runs on the `scope`. A text names the format of a data type. */
  renderer?: Renderer | string;
  /** The field in which the user edits the cells, or its settings. By default it is a text field. */
  editor?: FieldSettings | Field;
}

/** A column or its settings, which may be those of a single type of columns. */
export type ColumnEntry = Column | ColumnSettings | Record<string, unknown>;

/** Returns what a renderer shows for a value. Without a renderer, that is the value itself. */
export function drawWith(
  renderer: Renderer | string | undefined,
  scope: unknown,
  ...given: Parameters<Renderer>
): Content {
  const [value] = given;
  if (!renderer) return value as Content;
  if (isString(renderer)) return formatData(renderer, value) as Content;
  const content: Content = renderer.apply(scope, given);
  if (renderer.returnsText || !isString(content)) return content;
  return content === value ? htmlDecode(content) : new engine.SafeString(contentMarkup(content));
}

/** "left" means the start of the line. */
const sides: Record<string, string> = { left: 'start', right: 'end' };

/** One column of a grid. All of its settings can be read. */
export class Column extends Emitter {
  declare xtype: string;
  declare id: string;
  header?: string;
  tooltip?: string;
  dataIndex?: string;
  declare width: number;
  hidden?: boolean;
  hideable?: boolean;
  sortable?: boolean;
  resizable?: boolean;
  fixed?: boolean;
  hasMenu?: boolean;
  /** "start", "center" or "end". */
  align?: string;
  css?: string;
  cellCls?: string;
  locked?: boolean;
  lockfixed?: boolean;
  moveable?: boolean;
  parentId?: string;
  renderer?: Renderer | string;
  editor?: ColumnSettings['editor'];

  constructor(settings?: ColumnSettings) {
    super(settings);
  }

  override construct(settings: ColumnSettings = {}): void {
    const described: ColumnSettings = { width: 100, ...settings };
    super.construct(described);
    this.id ||= id();
    const side = this.align?.toLowerCase();
    this.align = side && (sides[side] ?? side);
  }

  /** Says whether the user can edit the cells. */
  get isEditable(): boolean {
    return Boolean(this.editor && this.dataIndex && !this.hidden);
  }

  /** Returns what a cell of this column shows. */
  draw(...given: Parameters<Renderer>): Content {
    return drawWith(this.renderer, this.scope ?? this, ...given);
  }

  /** Returns what the header of this column shows. */
  drawHeader(): Content {
    return this.header;
  }

  /** Lets the column handle a press on one of its cells. If it returns false, the grid raises no event. */
  processEvent(
    _name: string,
    _event: Event,
    _grid: unknown,
    _row: number,
    _column: number,
  ): boolean | undefined {
    return undefined;
  }
}

const columns = createTypeTable<Column>('column');

/** Registers a class for the columns whose settings name this type. */
export function registerColumnType(
  name: string,
  type: new (settings?: ColumnSettings) => Column,
): void {
  type.prototype.xtype = name;
  columns.register(name, type);
}

/** Makes a column from its settings. A ready one passes through, and an unknown type is logged. */
export const createColumn = (settings: ColumnEntry): Column | undefined =>
  columns.create(settings, 'column');

registerColumnType('column', Column);
