import purify from 'dompurify';

/** Screens find the parts of a message by attributes of their own, such as "otp_reference". */
const isKept = (attribute: string): boolean => attribute === 'target' || /[-_]/.test(attribute);

/** Only few texts are markup at all. They pass through here, so that no script comes with them. */
export function cleanMarkup(text: string): string {
  // Rows of lists ask for many texts, and the library takes its time even for those without a tag.
  if (!/</.test(text)) return text;
  return purify.sanitize(text, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style'],
    ADD_ATTR: isKept,
  });
}

export { plainText } from '../../core/dialogs/plainText';
