import { registerHeads } from '../registerHeads';
import { TabFooter } from '../tab/tabFooter';
import { MenuHeader } from './menuHeader';

registerHeads('menu', { header: MenuHeader, footer: TabFooter });
