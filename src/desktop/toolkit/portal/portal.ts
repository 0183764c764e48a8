import { type Component, registerType } from '../base/component';
import type { ContainerSettings } from '../base/container';
import '../layouts/flowLayouts';
import '../layouts/rcolumnLayout';
import { Panel } from '../panel/panel';
import type { PortalColumn } from './portalColumn';
import './portalColumn';
import './portal.css';

/** The data of the events "drop" and "afterdrop". */
export interface Drop {
  panel: Component;
  column: PortalColumn;
  position: number;
}

/**
 * Shows panels in columns, and lets the user move them within and between these. With the layout "rcolumn"
 * the columns can be resized, too.
 */
export class Portal extends Panel {
  declare items: PortalColumn[];
  /** The width that all columns together got last. */
  resizeWidth?: number;

  protected override derive(settings: ContainerSettings): object {
    return { ...super.derive(settings), layout: 'column', childType: 'portalcolumn' };
  }

  override initComponent(): void {
    super.initComponent();
    this.addClass('vq-portal');
  }

  /**
   * Scripts call this after they have changed the `resizeWidth` of a column. The bars read that at the start of each
   * drag, so there is nothing to do.
   */
  resetSplitterConf(): void {}

  /** Moves a panel to the column into which the user has dragged its element. */
  takeDrop(panel: Component): void {
    const column = this.items.find(({ element }) => element === panel.element.parentElement);
    if (!column) return;
    const others = column.items.filter((other) => other !== panel);
    const position = others.filter(
      ({ element }) =>
        element.compareDocumentPosition(panel.element) & Node.DOCUMENT_POSITION_FOLLOWING,
    ).length;
    if (panel.owner === column) column.items = others.toSpliced(position, 0, panel);
    else column.insert(position, panel);
    // If a listener has refused the move, this also moves the element back.
    this.doLayout();
    if (panel.owner !== column) return;
    const drop: Drop = { panel, column, position };
    this.fireEvent('drop', drop);
    this.fireEvent('afterdrop', drop);
  }
}

registerType('portal', Portal);
