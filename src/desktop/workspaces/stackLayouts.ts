/*
 * Builds the container that shows the layouts of a workspace below one another, and offers its
 * builder both to the registry, for the kind STACK, and to business code through vq.lib. Calls
 * that concern widgets go to the first layout only, and rendering and removing then log the width
 * of the first portal found.
 */
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { registerBuilder } from '../shell/builders';
import { Panel } from '../toolkit/panel/panel';
import type { WidgetContainer } from '../widgets/widgetContainer';
import type { LayoutBox, LayoutPanel } from './layouts';
import './layouts.css';

declare global {
  interface VqLib {
    getExtStackLayoutContainer: typeof buildStackLayouts;
  }
}

/** Shows all layouts of a workspace below one another. Its methods concern the first one. */
export class StackLayouts extends Panel implements LayoutBox {
  declare wsLayout: 'STACK';

  protected override derive(settings: object): object {
    // The two values follow the spread, so they win over whatever the settings or the base class
    // give under these names.
    return { ...super.derive(settings), wsLayout: 'STACK', cls: 'vq-layout-wrapper-stack' };
  }

  /**
   * An empty stack gives undefined here, so rendering and removing then do nothing but log.
   */
  private get first(): LayoutPanel | undefined {
    return this.items[0] as LayoutPanel | undefined;
  }

  renderWidgets(): void {
    this.first?.renderWidgets();
    this.logWidth('render');
  }

  removeWidgets(): void {
    this.first?.removeWidgets();
    this.logWidth('remove');
  }

  getWidgetContainer(): WidgetContainer | undefined {
    return this.first?.items[0] as WidgetContainer | undefined;
  }

  private logWidth(step: string): void {
    const [portal] = this.find('xtype', 'portal');
    // If no portal is found, the width is logged as undefined.
    LOGGER.info(`stack ${step} widgets portal width`, portal?.getWidth());
  }
}

/** Called as a function, unlike the classes in the same registry. */
export const buildStackLayouts = (): StackLayouts => new StackLayouts();

registerBuilder({ COMPONENT: 'LAYOUT_CONTAINER', LAYOUT: 'STACK' }, buildStackLayouts);
vq.lib.getExtStackLayoutContainer = buildStackLayouts;
