import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { ContextAppConfig } from '#workspace/contract/containers';
import { closePopup, openPopup } from '../../page/popup/popup';
import { scroll } from '../../page/scroller/scroller';
import { utility } from '../../page/utility';
import './contextAppPanel.css';

/** A strip along the lower edge with the actions for a record. Menus fill it. */
export class ContextAppPanel extends Component {
  elem?: ContextAppConfig['elem'];
  dataTrancisition?: string;

  override initialize(): void {
    const scroller = element('div', { id: 'context-scroller' });
    const wrapper = element('div', { id: 'context-wrapper' }, scroller);
    const panel = element(
      'div',
      { id: 'context-app-panel', class: 'positionbottom', 'data-role': 'popup' },
      wrapper,
    );
    const launcher = this.createLauncher(panel);
    for (const item of [panel, launcher]) this.addItem(item);
    if (this.elem) $(this.elem as string).append(panel, launcher);
    this.followPanel(panel, wrapper);
    this.closeWithWorkspace(panel);
  }

  /** An invisible link. Menus and scripts open the panel by clicking it. */
  private createLauncher(panel: HTMLElement): HTMLElement {
    const link = element('a', { href: `#${panel.id}`, 'data-rel': 'popup' });
    listen(this, link, 'click', () => {
      openPopup(panel, { position: 'bottom', transition: this.dataTrancisition ?? 'none' });
      // Only the router may change the address.
      return false;
    });
    return element('div', { id: 'context-app-img', hidden: true }, link);
  }

  /** The back key may open another workspace, where the record doesn't show. */
  private closeWithWorkspace(panel: HTMLElement): void {
    const event = 'onWorkspaceSwitch';
    const namespace = 'vq.lib.contextAppPanel';
    CommManager.registerHandler(event, namespace, this, () => closePopup(panel));
    this.own(() => CommManager.removeHandler(event, namespace, this));
  }

  private followPanel(panel: HTMLElement, wrapper: HTMLElement): void {
    const settings = { scrollX: true, scrollY: false, scrollbars: false, tapRest: 50 };
    listen(this, panel, 'popupafteropen', () => {
      utility.disablePageScrolling();
      scroll(wrapper, 'add', settings);
      // The browser remembers how far the menu of an earlier record was scrolled.
      wrapper.scrollLeft = 0;
    });
    listen(this, panel, 'popupafterclose', () => {
      utility.enablePageScrolling();
      scroll(wrapper, 'remove');
      $('.highlightColor').removeClass('highlightColor');
      partWithId('context-scroller').removeData('record');
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'CONTEXT_APP_PANEL' }, ContextAppPanel);
publish('vq.lib.contextAppPanel', ContextAppPanel);
