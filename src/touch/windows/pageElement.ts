/** Whatever floats over the page stands in it, so that its styles and scripts reach it. */
export const pageElement = (): HTMLElement => document.getElementById('app') ?? document.body;
