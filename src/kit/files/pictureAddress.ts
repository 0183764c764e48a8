import { htmlDecode } from '#core/values/texts';

const allowed = /^(https?:|data:image\/)/i;

/** A picture comes from the web, from a data URL or from the app. Any other address is dropped. */
export function pictureAddress(address: unknown): string {
  const given = String(address ?? '').trim();
  // Servers write character references into addresses, too. Those in a data URL belong to the picture.
  const text = /^data:/i.test(given) ? given : htmlDecode(given);
  // The browser ignores blanks and control characters inside a scheme.
  const bare = text.replace(/[\0- ]/g, '');
  return allowed.test(bare) || !/^[a-z][a-z\d+.-]*:/i.test(bare) ? text : '';
}
