/*
 * Builds the side panel's markup from its configured position and display and appends it to the
 * app's root element. getLandingDOM creates the panel and its nested wrappers, then hands it to
 * applyTemplate, which puts it on the page. The class is registered for the JQM binding and
 * published for scripts.
 */
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import type { SidePage } from '#metadata/holders/applicationLayout';
import type { LandingPage } from '#workspace/contract/viewport';

declare global {
  interface VqComponents {
    panelPage: Registration<{ COMPONENT: 'PANEL'; APPLICATION_FW: string }, SidePage, LandingPage>;
  }
}

/** Draws the side panel, which is closed and has no menu yet. */
class PanelPage {
  readonly parentElem = '#app';

  constructor(private readonly panelConfig: SidePage) {}

  getLandingDOM(): void {
    const { dataPosition, dataTrancisition } = this.panelConfig;
    const panel = element('div', {
      id: 'panelPageContainer',
      'aria-label': frameworkText('LBL_WS_MENU', 'Menu'),
      'data-role': 'panel',
      'data-position': dataPosition,
      'data-display': dataTrancisition,
    });
    // Hidden before it joins the page, so the panel stays out of sight until something changes its
    // display style.
    panel.style.display = 'none';
    panel.innerHTML = `<div id="panelPagepopcont">
      <div id="panelPagepWrapper" class="vq-form-component"><div id="panelPageMenu"></div></div>
    </div>`;
    this.applyTemplate(panel);
  }

  applyTemplate(panel: HTMLElement): void {
    // If nothing matches parentElem, the append is skipped without an error.
    document.querySelector(this.parentElem)?.append(panel);
  }
}

VLCR.registerCmp({ COMPONENT: 'PANEL', APPLICATION_FW: 'JQM' }, PanelPage);
publish('vq.applnlayout.panelpage', PanelPage);
