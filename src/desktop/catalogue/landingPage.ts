import { publish } from '#core/registries/publish';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { registerType } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import './masterIcon';
import './landingPage.css';

/** The first tab, which has an icon for each workspace. */
export class LandingPage extends Container {
  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      itemId: 'MASTER_SCREEN',
      cls: 'MASTER_SCREEN',
      height: '100%',
      items: [{ xtype: 'container', itemId: 'MASTER_CONTAINER', cls: 'MASTER_CONTAINER' }],
    };
  }

  /** Adds an icon for each workspace. The first tab is that of the landing page itself. */
  renderWidgets(): void {
    const tabs = workspaceMetadata.getWorkspaceManager();
    const icons = (tabs?.items ?? []).map(({ itemId = '', title = '' }, myTabIndex) => ({
      xtype: 'quorvel-master-icon',
      itemId,
      label: title.toUpperCase(),
      iconCls: itemId,
      myTabIndex,
      handler() {
        tabs?.activate?.(itemId);
        // The workspace lies under the finger of a user who taps twice.
        dropSecondTap();
      },
    }));
    this.icons.add(icons.slice(1));
    this.doLayout();
  }

  removeWidgets(): void {
    this.icons.removeAll(true);
    workspaceMetadata.setWorkspaceChangeAcceptable(true);
  }

  private get icons(): Container {
    return this.items[0] as Container;
  }
}

registerType('master-screen', LandingPage);
publish('vq.workspace.container.master', LandingPage);
publish('vq.applnlayout.excard.container', LandingPage);
