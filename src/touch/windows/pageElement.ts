import { elementWithId } from '#kit/document/markup/controls';
/** Pop-ups and dialogs are appended to this element, so that its styles and scripts apply to them. */
export const pageElement = (): HTMLElement => elementWithId('app') ?? document.body;
