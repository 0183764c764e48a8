import { CommManager } from '#core/bus/commManager';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import type { ContextAppConfig } from '#workspace/contract/containers';
import { closePopup, openPopup } from '../../page/popup/popup';
import { scroll } from '../../page/scroller/scroller';
import { utility } from '../../page/utility';
import './contextAppPanel.css';

function create(id: string, ...children: Element[]): HTMLElement {
  const element = document.createElement('div');
  element.id = id;
  element.append(...children);
  return element;
}

/** A strip along the lower edge that shows what can be done with a record. Menus fill it. */
export class ContextAppPanel extends Component {
  declare elem?: ContextAppConfig['elem'];
  declare dataTrancisition?: string;

  override initialize(): void {
    const wrapper = create('context-wrapper', create('context-scroller'));
    const panel = create('context-app-panel', wrapper);
    panel.className = 'positionbottom';
    panel.dataset.role = 'popup';
    const launcher = this.createLauncher(panel);
    for (const item of [panel, launcher]) this.addItem(item);
    if (this.elem) $(this.elem as string).append(panel, launcher);
    this.followPanel(panel, wrapper);
    this.closeWithWorkspace(panel);
  }

  /** Nobody sees the launcher. Menus and scripts open the panel by clicking its link. */
  private createLauncher(panel: HTMLElement): HTMLElement {
    const link = document.createElement('a');
    link.href = `#${panel.id}`;
    link.dataset.rel = 'popup';
    const launcher = create('context-app-img', link);
    launcher.hidden = true;
    listen(this, link, 'click', () => {
      openPopup(panel, { place: 'bottom', transition: this.dataTrancisition ?? 'none' });
      // The address belongs to the router.
      return false;
    });
    return launcher;
  }

  /** The back key may open another workspace, where the record is out of sight. */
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
    });
    listen(this, panel, 'popupafterclose', () => {
      utility.enablePageScrolling();
      scroll(wrapper, 'remove');
      $('.highlightColor').removeClass('highlightColor');
      $('#context-scroller').removeData('record');
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'CONTEXT_APP_PANEL' }, ContextAppPanel);
publish('vq.lib.contextAppPanel', ContextAppPanel);
