export type ScreenSize = 'desktop' | 'phone';

/** Screens that are written once for both sizes. The build gives their phone versions these names. */
export const phoneNames: Record<string, string> = {
  sellerorderfullfilltemplate: 'sellerorderfullfill_mobile_template',
  DisableSeller: 'DisableSeller_Mobile',
  Notifications: 'Notifications_Mobile',
  sellerNotifications: 'sellerNotifications_mobile',
  prod_transaction: 'prod_transaction_mobile',
  'view-order': 'view-order_mobile',
  order_acceptance: 'order_acceptance_mobile',
  order_rejection: 'order_rejection_mobile',
  shipment_details: 'shipment_details_mobile',
  zavordersummary: 'zavordersummary_mobile',
  zavservicesummary: 'zavservicesummary_mobile',
  InvoiceFormAppTmpl: 'InvoiceFormApp_Mobile_Tmpl',
  seller_service_fullfilltemplate: 'seller_service_fullfill_mobile_template',
  consumable_identity_fields_template: 'consumable_identity_fields_mobile_template',
};

/** A tag that is alone on its line also removes the line. */
const tag = (text: string) => `(?:^[ \\t]*\\{\\{${text}\\}\\}[ \\t]*\\r?\\n|\\{\\{${text}\\}\\})`;

/** Matches the parts without another part inside. A partial may add parts to a part. */
const innermostPart = new RegExp(
  `${tag('#(phone|desktop)')}((?:(?!\\{\\{#(?:phone|desktop)\\}\\})[^])*?)${tag('/(?:phone|desktop)')}`,
  'gm',
);

/** Keeps the content between `{{#phone}}` and `{{/phone}}` only on phones, and does the same for the desktop. */
export function forScreen(size: ScreenSize, text: string): string {
  const rest = text.replace(innermostPart, (_, alone?: string, inline?: string, content = '') =>
    (alone ?? inline) === size ? content : '',
  );
  return rest === text ? text : forScreen(size, rest);
}
