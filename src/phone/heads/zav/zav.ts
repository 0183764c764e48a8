import { needs } from '#core/needs';
import { getTemplatePath } from '#core/values/templateFiles';
import '#kit/layouts/marketplaceLayouts';
import { Footer } from '../footer';
import { registerHeads } from '../registerHeads';
import { MarketplaceHeader } from './marketplaceHeader';
import './zav.css';

class MarketplaceFooter extends Footer {
  readonly HYBRID_FLAG = needs.isHybrid;

  protected get layout(): string {
    return 'zav-menu';
  }

  protected override get templateFolder(): string {
    return `${getTemplatePath()}/zav/fulfilment`;
  }
}

registerHeads(
  'zav',
  { header: MarketplaceHeader, footer: MarketplaceFooter },
  'zav.applnlayout.menu',
);
