/*
 * Builds a bar whose items stand in two groups, one at the start and one at the end. Texts among
 * the items become components while the container is set up, before anything is drawn. Drawing
 * then creates both group elements, and the layout run that follows puts each item into one of
 * them. That order matters, since the layout reads the groups from the bar.
 */
import { isString } from '#core/values/kinds';
import { Component, registerType } from '../base/component';
import { Container, type ContainerSettings, type Item } from '../base/container';
import { Layout } from '../layouts/layout';
import { Overflow } from './overflow';
import './label';
import './separator';
import './toolbar.css';

export interface ToolbarSettings extends Omit<ContainerSettings, 'items'> {
  /** A text makes a label, and the text "->" a filler. */
  items?: (Item | string)[];
  buttonAlign?: 'start' | 'left' | 'center' | 'end' | 'right';
  /** If true, items that don't fit are in a menu. Otherwise the bar gets more than one line. */
  hasOverflowMenu?: boolean;
}

/** Moves all items after it to the end of the bar. */
class Filler extends Component {
  protected override derive(): object {
    return { hidden: true };
  }
}

class BarLayout extends Layout {
  override run(): void {
    const { items, startGroup, endGroup, buttonAlign = '' } = this.container as Toolbar;
    // "center" stays in the start group, which `onRender` marks with a class of its own.
    let group = ['end', 'right'].includes(buttonAlign) ? endGroup : startGroup;
    [...items].forEach((child, position) => {
      // The switch comes before the drawing, so the filler itself goes to the end group. With "A",
      // "->", "B", A is drawn at 0 in the start group, the filler at 1 and B at 2 in the end
      // group. A second filler changes nothing.
      if (child instanceof Filler) group = endGroup;
      this.renderItem(child, position, group);
    });
  }
}

export class Toolbar extends Container {
  buttonAlign?: ToolbarSettings['buttonAlign'];
  hasOverflowMenu?: boolean;
  declare startGroup: HTMLElement;
  declare endGroup: HTMLElement;
  private overflow?: Overflow;

  constructor(settings?: ToolbarSettings) {
    super(settings as ContainerSettings);
  }

  protected override derive(_settings: object): object {
    // Each bar needs its own layout, because `initComponent` ties it to one container.
    return { childType: 'button', layout: new BarLayout() };
  }

  override lookupComponent(item: Item | string): Component | undefined {
    if (item === '->') return super.lookupComponent({ xtype: 'filler' });
    return super.lookupComponent(isString(item) ? { xtype: 'label', text: item } : item);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, buttonAlign } = this;
    element.role = 'toolbar';
    element.classList.add('vq-toolbar');
    this.startGroup = document.createElement('div');
    this.startGroup.className = 'x-toolbar-left';
    this.startGroup.classList.toggle('vq-centred', buttonAlign === 'center');
    this.endGroup = document.createElement('div');
    this.endGroup.className = 'x-toolbar-right';
    element.append(this.startGroup, this.endGroup);
    if (this.hasOverflowMenu) this.overflow = new Overflow(this);
  }

  /**
   * The items are drawn first, so that `watch` finds them in their groups.
   */
  override doLayout(): void {
    super.doLayout();
    this.overflow?.watch();
  }
}

registerType('filler', Filler);
registerType('toolbar', Toolbar);
