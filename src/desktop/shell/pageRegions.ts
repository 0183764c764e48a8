/*
 * Lays out three areas that start empty, and registers the class under the desktop's criteria for
 * application layouts. Callers fill or hide the areas through `regions`.
 */
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import type { Container, ContainerSettings } from '../toolkit/base/container';
import { Viewport } from '../toolkit/viewport/viewport';

export const pageRegions = {
  APPLICATION_FW: 'DESKTOP',
  LAYOUT_TYPE: 'APPLICATION_LAYOUT',
} as const;

declare global {
  interface VqComponents {
    pageRegions: Registration<typeof pageRegions, object, PageRegions>;
  }
}

/**
 * Fills the page with the header, the workspaces and the footer. Other parts of the desktop find them by their ids.
 */
export class PageRegions extends Viewport {
  protected override derive(settings: ContainerSettings): object {
    return {
      ...super.derive(settings),
      id: 'vpContainer',
      items: [
        { id: 'APPLICATION_HEADER_AREA' },
        { id: 'CONTENT_AREA', flex: 1, layout: 'fit' },
        { id: 'APPLICATION_FOOTER_AREA' },
      ],
    };
  }

  /**
   * Relies on the order of the items in `derive`. If an area were added or moved there alone,
   * callers would get the wrong one, for example when they hide the footer.
   */
  get regions() {
    const [header, workspaces, footer] = this.items as [Container, Container, Container];
    return { header, workspaces, footer };
  }
}

VLCR.registerCmp(pageRegions, PageRegions);
