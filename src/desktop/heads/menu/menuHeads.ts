/*
 * Registers the header and footer of the menu layout, on import.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { TabFooter } from '../tab/tabFooter';
import { MenuHeader } from './menuHeader';

registerHeads('EXT', 'menu', { header: MenuHeader, footer: TabFooter });
