/** Deletes the cookies in which screens keep their state. */
export function deleteCookies(): void {
  for (const cookie of document.cookie.split(';')) {
    const name = (cookie.split('=')[0] ?? '').trim();
    if (!name.startsWith('ys-')) continue;
    // biome-ignore lint/suspicious/noDocumentCookie: the phones' web views have no other way
    document.cookie = `${name}=; expires=Thu, 01 Jan 1970 00:00:00 UTC`;
  }
}
