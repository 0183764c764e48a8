import purify from 'dompurify';

/** Screens find the parts of a message by attributes of their own, such as "otp_reference". */
const isKept = (attribute: string): boolean => attribute === 'target' || /[-_]/.test(attribute);

/** Only few texts are markup at all. They pass through here, so that no script comes with them. */
export const cleanMarkup = (text: string): string =>
  purify.sanitize(text, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style'],
    ADD_ATTR: isKept,
  });

export { plainText } from '../../core/dialogs/plainText';
