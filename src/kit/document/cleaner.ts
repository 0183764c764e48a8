import purify from 'dompurify';

/** Only few texts are markup at all. They pass through here, so that no script comes with them. */
export const cleanMarkup = (text: string): string =>
  purify.sanitize(text, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style'],
    ADD_ATTR: ['target'],
  });

export { plainText } from '../../core/dialogs/plainText';
