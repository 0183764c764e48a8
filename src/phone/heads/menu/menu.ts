import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { Footer } from '../footer';
import { registerHeads } from '../registerHeads';
import { MenuHeader } from './menuHeader';

class MenuFooter extends Footer {
  protected get layout(): string {
    return 'menu';
  }
}

registerApplicationLayout('MENU');
registerHeads('menu', { header: MenuHeader, footer: MenuFooter });
