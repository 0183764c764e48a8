/*
 * Supplies the markup for the page's bar and for the covers of elements, and lets an application
 * replace either. Masks ask for their markup when they are drawn, so a change reaches later masks
 * and leaves standing ones alone.
 */
import { vq } from '#core/root';
import { movingParts } from '#kit/document/notices/loadBar';

declare global {
  interface VqLib {
    custommaskloader: typeof maskTemplates;
  }
}

const spinner = `<svg width="40" height="40" viewBox="0 0 40 40" fill="none" stroke="currentColor" stroke-width="4">
<circle cx="20" cy="20" r="16" stroke-opacity="0.2"/>
<circle cx="20" cy="20" r="16" stroke-linecap="round">
<animate attributeName="stroke-dasharray" values="1 100;75 100;1 100" dur="2s" repeatCount="indefinite"/>
<animate attributeName="stroke-dashoffset" values="0;-12;-99" dur="2s" repeatCount="indefinite"/>
</circle>
</svg>`;

/**
 * Both values hold for the whole page, and the last call of a setter wins.
 */
let ownLoadingBar = '';
let ownSpinner = '';

/** An application may set its own markup for both masks. An empty text brings ours back. */
export const maskTemplates = {
  setGlobalLoadTemplate(markup: string): void {
    ownLoadingBar = markup;
  },
  getGlobalLoadTemplate: (): string => ownLoadingBar || movingParts,
  setWidgetLoadTemplate(markup: string): void {
    ownSpinner = markup;
  },
  getWidgetLoadTemplate: (): string => ownSpinner || spinner,
};

vq.lib.custommaskloader = maskTemplates;
