/*
 * Arranges widgets in two columns and decides from the proportions which column stands on the
 * left. Initialization parses the proportions, creates both columns, wraps them in a span and
 * registers that as the first item, which the widget container fetches. Afterwards it receives one
 * element per record and sorts it by the position in the record.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { endWith } from '#kit/document/elements/endWith';
import { DocumentLayer } from '#kit/document/elements/layer';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { ColumnsConfig, LayoutColumns } from '../shell/containerTypes';
import './layouts.css';
import { keepTitleInAddress } from './titleInAddress';

/** A layout with a big and a small column. Its proportions only say which of them is on the left. */
export class TwoColumnLayout extends Component implements LayoutColumns {
  declare parent: ColumnsConfig['parent'];
  declare LAYOUT_ID: string;
  layoutProportion?: string;
  declare proportion: (string | number)[];
  declare leftcol: DocumentLayer;
  declare rightcol: DocumentLayer;

  override initialize(): void {
    const { parent, layoutProportion } = this;
    // This has to come before initializeColumns and getTwoCol, as both read the shares from it.
    // The text "70,30" becomes ["70", "30"], and the shares are then 70 and 30.
    this.proportion = isEmpty(layoutProportion) ? [50, 50] : String(layoutProportion).split(',');
    this.initializeColumns();
    const element = this.getTwoCol();
    this.addItem(element);
    endWith(this, element);
    parent.append(element);
  }

  /** Returns the shares of both columns. A share that is no number is neither big nor small. */
  private get shares(): [left: number, right: number] {
    const [left, right] = this.proportion.map((share) => Number.parseInt(String(share), 10));
    return [left ?? Number.NaN, right ?? Number.NaN];
  }

  initializeColumns(): void {
    keepTitleInAddress();
    const { LAYOUT_ID } = this;
    const [left, right] = this.shares;
    const big = new DocumentLayer({
      eleType: 'div',
      id: 'content-block',
      class: `${LAYOUT_ID}_bigColumnConfig content-left`,
    });
    const small = new DocumentLayer({
      eleType: 'div',
      id: 'aside-block',
      class: `${LAYOUT_ID}_smallColumnConfig content-right`,
    });
    // Only a left share that is really greater puts the big column on the left. 50,50 and shares
    // that are NaN fail the comparison and give the small column first.
    [this.leftcol, this.rightcol] = left > right ? [big, small] : [small, big];
  }

  getTwoCol(): HTMLElement {
    const [left, right] = this.shares;
    const element = new DocumentLayer({ eleType: 'span', ITEM_ID: 'TWO-COLUMN' }).getLayer();
    // A test for equality would miss NaN, which is not even equal to itself. Neither comparison
    // holds for "wide,narrow", so it gets equal columns like 50,50.
    element.classList.toggle('has-equal-columns', !(left > right || left < right));
    element.append(this.leftcol.getLayer(), this.rightcol.getLayer());
    return element;
  }

  createColComps({ BLOCK_POSITION }: WidgetEntry, widget: Element): void {
    // The comparison is exact: "left" in small letters goes to the right column.
    const isLeft = isEmpty(BLOCK_POSITION) || BLOCK_POSITION === 'LEFT';
    (isLeft ? this.leftcol : this.rightcol).addLayer(widget);
  }

  getTCContainer() {
    return this.getItem(0);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'TWO-COLUMN' }, TwoColumnLayout);
publish('vq.lib.layout.twocolumn', TwoColumnLayout);
