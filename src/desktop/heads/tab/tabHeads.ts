/*
 * Registers the tab layout's header, made by headerWith, and its footer.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { headerWith } from '../header/header';
import { TabFooter } from './tabFooter';

registerHeads('EXT', 'tab', { header: headerWith({ cls: 'tabheaderpanel' }), footer: TabFooter });
