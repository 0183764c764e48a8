import { headerWith } from '../header/header';
import { registerHeads } from '../registerHeads';
import { TabFooter } from './tabFooter';

registerHeads('tab', { header: headerWith({ cls: 'tabheaderpanel' }), footer: TabFooter });
