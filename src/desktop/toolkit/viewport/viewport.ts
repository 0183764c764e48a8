import { registerType } from '../base/component';
import { Container, type ContainerSettings } from '../base/container';
import '../layouts/flowLayouts';
import './viewport.css';

/**
 * Fills the page, which itself never scrolls: a header and a footer as high as their content, and between them the
 * child that has `flex`. It is drawn as soon as it is made.
 */
export class Viewport extends Container {
  protected override derive(settings: ContainerSettings): object {
    return {
      ...super.derive(settings),
      layout: 'pile',
      childType: 'container',
      renderTo: document.body,
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.addClass('vq-viewport');
  }
}

registerType('viewport', Viewport);
