/*
 * Makes the MENU layout known and hands its header and footer to registerHeads. Imports without
 * names bring the templates and the user's panel, so they must stay.
 */
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { registerHeads } from '#kit/layouts/registerHeads';
import { Footer } from '../footer';
import { MenuHeader } from './menuHeader';
import './al-menu-footer.vqtpl';
import './al-menu-header.vqtpl';
import './al-menu-sidebar.vqtpl';
import '../userPanel';

class MenuFooter extends Footer {
  protected get layout(): string {
    return 'menu';
  }
}

registerApplicationLayout('MENU');
registerHeads('JQTBS', 'menu', { header: MenuHeader, footer: MenuFooter });
