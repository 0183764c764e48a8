import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { registerHeads } from '#kit/layouts/registerHeads';
import { Footer } from '../footer';
import { placeFooterBar } from '../footerBar';
import { TabHeader } from './tabHeader';
import './al-tab-footer.vqtpl';
import './al-tab-header.vqtpl';
import './tab.css';
import '../userPanel';

class TabFooter extends Footer {
  protected get layout(): string {
    return 'tab';
  }

  /** Doesn't follow the scrolling, since the strip of tabs scrolls with the page. */
  protected override bind(): void {
    placeFooterBar();
  }
}

registerApplicationLayout('TAB');
registerHeads('JQTBS', 'tab', { header: TabHeader, footer: TabFooter });
