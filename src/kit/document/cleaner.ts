import type { DOMPurify } from 'dompurify';
import { plainText } from '#core/dialogs/plainText';
import { moduleReady, participateInReady } from '#core/startup/ready';
import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';

let purify: DOMPurify | undefined;

/** The library is large and few texts are markup, so the first screen waits for it only if need be. */
export async function loadCleaner(): Promise<void> {
  purify ??= (await import('dompurify')).default;
}

participateInReady(() => {
  const isReady = purify !== undefined || !VRB.hasMarkup();
  if (!isReady) void loadCleaner().then(moduleReady);
  return isReady;
});

/** Screens find the parts of a message by attributes of their own, such as "otp_reference". */
const isKept = (attribute: string): boolean => attribute === 'target' || /[-_]/.test(attribute);

/** Only few texts are markup at all. They pass through here, so that no script comes with them. */
export function cleanMarkup(text: string): string {
  // Rows of lists ask for many texts, and the library takes its time even for those without a tag.
  if (!/</.test(text)) return text;
  // Until the sanitiser has loaded, the text is shown without its markup.
  if (!purify) return htmlEncode(plainText(text));
  return purify.sanitize(text, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style'],
    ADD_ATTR: isKept,
  });
}
