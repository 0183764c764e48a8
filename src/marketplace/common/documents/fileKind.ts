/** Only pictures come in other kinds than PDF. The phone's viewer knows them by type and ending. */
export function fileKind(contentType = ''): { type: string; ending: string } {
  const [, picture] = /^image\/([\w-]+)/.exec(contentType.toLowerCase()) ?? [];
  if (!picture) return { type: 'application/pdf', ending: 'pdf' };
  return { type: `image/${picture}`, ending: picture === 'jpeg' ? 'jpg' : picture };
}
