import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { Content } from '../../toolkit/base/setContent';
import {
  Column,
  type ColumnSettings,
  type Renderer,
  registerColumnType,
} from '../../toolkit/grid/column';

/** The base of columns that format their values themselves. They ignore a renderer in the settings. */
export class TypedColumn extends Column {
  /** "Y" makes each value a link. */
  drillDownReq?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    const renderer: Renderer = (...given) => this.showCell(...given);
    this.renderer = Object.assign(renderer, { returnsText: true });
  }

  protected showCell(...given: Parameters<Renderer>): Content {
    return isEmpty(given[0]) ? vq.NULL_VAL_REPLACE : this.showValue(...given);
  }

  /** Returns the content of a cell for a value that is not empty. */
  protected showValue(...[value]: Parameters<Renderer>): Content {
    return htmlDecode(value);
  }
}

/**
 * Returns the side for an alignment. Only the start and the middle can be chosen, and anything else means the end.
 */
export function chosenSide(alignment?: string | null): string {
  const side = alignment?.toUpperCase();
  if (side === 'LEFT') return 'start';
  return side === 'CENTER' ? 'center' : 'end';
}

/** Registers a type of columns, and publishes its class under the name that server scripts use. */
export function enterColumn(
  typeName: string,
  className: string,
  type: new (settings?: ColumnSettings) => Column,
): void {
  registerColumnType(typeName, type);
  publish(`vq.grid.column.types.${className}`, type);
}
