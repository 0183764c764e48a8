import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { ApplicationContainer } from '#workspace/contract/containers';
import type { LandingPageConfig } from '#workspace/contract/viewport';
import { workspaceItems } from '../masters/workspaceItems';
import './cardMaster.css';

/** Draws the landing page: a card for each workspace. */
export class CardMaster {
  private readonly parentElem?: HTMLElement;
  private readonly appContainer: ApplicationContainer;
  private readonly componentName?: string;

  constructor({ parentElem, appContainer, config }: LandingPageConfig) {
    this.parentElem = parentElem;
    this.appContainer = appContainer;
    this.componentName = config?.getLandingPageComponentName();
  }

  getLandingDOM(): void {
    const { componentName } = this;
    const page = $('<div>');
    if (this.parentElem) $(this.parentElem).empty().append(page);
    // When the user has gone on, the page that this fills has left the screen.
    drawTemplate('cardmaster.vqtpl', Object.assign(workspaceItems(), { componentName }), (markup) =>
      this.applyTemplate(markup, page),
    );
  }

  applyTemplate(markup: string, page: JQuery): void {
    page.html(markup).on('click', '.workspaceIconBlock', ({ currentTarget }) => {
      const { itemid = '' } = (currentTarget as HTMLElement).dataset;
      this.appContainer.switchWorkspace?.(itemid);
    });
  }
}

VLCR.registerCmp({ COMPONENT: 'CARDMASTER', APPLICATION_FW: 'JQM' }, CardMaster);
publish('vq.applnlayout.cardmaster', CardMaster);
