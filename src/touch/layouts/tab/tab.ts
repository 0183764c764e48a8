import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('TAB', { header: 'tabheader' });
