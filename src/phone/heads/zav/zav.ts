/*
 * Importing this module registers the header and footer under 'JQTBS' and 'zav', and loads the
 * marketplace layouts and the styles.
 */
import { needs } from '#core/needs';
import { getTemplatePath } from '#core/values/templateFiles';
import '#kit/layouts/marketplaceLayouts';
import { registerHeads } from '#kit/layouts/registerHeads';
import { Footer } from '../footer';
import { MarketplaceHeader } from './marketplaceHeader';
import './zav.css';

class MarketplaceFooter extends Footer {
  readonly HYBRID_FLAG = needs.isHybrid;

  protected get layout(): string {
    return 'zav-menu';
  }

  /**
   * The same folder as in MarketplaceHeader, so both take their templates from one place.
   */
  protected override get templateFolder(): string {
    return `${getTemplatePath()}/zav/fulfilment`;
  }
}

registerHeads(
  'JQTBS',
  'zav',
  { header: MarketplaceHeader, footer: MarketplaceFooter },
  'zav.applnlayout.menu',
);
