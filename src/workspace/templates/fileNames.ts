/**
 * Cut names from paths: 'a/row.tpl' gives 'row.tpl', and without its extension 'a/row'.
 */
export const lastPiece = (path: string): string => path.slice(path.lastIndexOf('/') + 1);
export const withoutExtension = (path: string): string => path.replace(/\.\w+$/, '');
