/*
 * Builds the menu in which the user types the address of a link. The button and the Enter key take
 * the same path: check the field, hide the menus, then pass on the address.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { Button } from '../buttons/button';
import { TextField } from '../fields/textField';
import { Menu } from '../menu/menu';
import { linkAddress } from './linkAddress';

/** Asks for the address of a link. */
export function createLinkMenu(link: (address: string) => void): Menu {
  const field = new TextField({
    fieldLabel: frameworkText('LBL_ADDRESS', 'Address'),
    emptyText: 'https://',
    allowBlank: false,
    validateOnBlur: false,
    // Accepts an empty text, which allowBlank already reports with its own message.
    validator: (typed) =>
      !typed ||
      linkAddress(typed) !== undefined ||
      frameworkText('ERR_ADDRESS', 'Enter an address of the web or of a mailbox.'),
  });
  const apply = () => {
    // Read before the menu hides, since its "hide" event resets the field.
    const address = linkAddress(field.getText());
    if (!field.validate() || !address) return;
    menu.outermost.hide();
    link(address);
  };
  const button = new Button({
    text: frameworkText('LBL_CREATELINK', 'Link'),
    cls: 'portal_pos_btn',
    handler: apply,
  });
  const menu = new Menu({ keys: false, cls: 'vq-link-menu', items: [field, button] });
  field.on('keydown', (_: TextField, event: KeyboardEvent) => {
    if (event.key !== 'Enter') return;
    event.preventDefault();
    apply();
  });
  menu.on('hide', () => field.reset());
  return menu;
}
