import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { Footer } from '../footer';
import { registerHeads } from '../registerHeads';
import { MenuHeader } from './menuHeader';
import './al-menu-footer.vqtpl';
import './al-menu-header.vqtpl';
import './al-menu-sidebar.vqtpl';

class MenuFooter extends Footer {
  protected get layout(): string {
    return 'menu';
  }
}

registerApplicationLayout('MENU');
registerHeads('menu', { header: MenuHeader, footer: MenuFooter });
