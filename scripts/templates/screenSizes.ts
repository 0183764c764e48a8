export type ScreenSize = 'desktop' | 'phone';

/** Screens that are written once for both sizes, and the name of what the build makes of them for phones. */
export const phoneNames: Record<string, string> = {
  sellerorderfullfilltemplate: 'sellerorderfullfill_mobile_template',
  DisableSeller: 'DisableSeller_Mobile',
  Notifications: 'Notifications_Mobile',
  sellerNotifications: 'sellerNotifications_mobile',
  prod_transaction: 'prod_transaction_mobile',
};

/** A tag that is alone on its line takes the line with it. */
const tag = (text: string) => `(?:^[ \\t]*\\{\\{${text}\\}\\}[ \\t]*\\r?\\n|\\{\\{${text}\\}\\})`;

const partsFor = (size: ScreenSize) =>
  new RegExp(`${tag(`#${size}`)}([^]*?)${tag(`/${size}`)}`, 'gm');

/** Keeps what a template holds between `{{#phone}}` and `{{/phone}}` on phones only, and so for the desktop. */
export function forScreen(size: ScreenSize, text: string): string {
  const other = size === 'phone' ? 'desktop' : 'phone';
  return text.replace(partsFor(other), '').replace(partsFor(size), '$1');
}
