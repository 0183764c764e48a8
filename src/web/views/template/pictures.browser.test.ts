/*
 * Checks the pictures of a template: a main picture with an enlargement under the pointer,
 * thumbnails that replace it, and the row of slides with its arrows. The pictures are drawn as
 * data URLs, so sizes are known and nothing has to be fetched. `show` draws a single record that
 * holds the first picture and the list of all four, and the tests then use real pointer and
 * keyboard input on it.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import '../../styles/styles';
import { find } from '../../widgets/widgetFixture';
import { answerData, handle, showView } from '../shared/viewFixture';
import './templateView';

const picture = (colour: string, width = 300, height = 200) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}"
    height="${height}"><rect width="100%" height="100%" fill="${colour}"/></svg>`)}`;

/**
 * The large picture is four times the small one on both sides, 1200 by 800 against 300 by 200.
 */
const views = ['red', 'green', 'blue', 'grey'].map((NAME) => ({
  NAME,
  PICTURE: picture(NAME),
  LARGE: picture(NAME, 1200, 800),
}));

/**
 * Three braces around SIZES leave its quotes unescaped, so that the text becomes attributes of the
 * element.
 */
const template = `<div>
<img class="main" alt="main" src="{{PICTURE}}" zoom="true" data-zoom-image="{{LARGE}}" height="'400'"
  style="display: block; width: 300px; height: 200px">
<div fancy-box="true" {{{SIZES}}}>{{#each VIEWS}}<img alt="{{NAME}}" src="{{PICTURE}}"
  data-view-image="{{PICTURE}}" data-large-image="{{LARGE}}" data-action="true">{{/each}}</div>
</div>`;

async function show(SIZES = '') {
  await answerData({ records: [{ ...views[0], VIEWS: views, SIZES }] });
  const { host } = showView({ FLD_VIEW_TYPE: 'TEMPLATE', TEMPLATE_CONFIG: template });
  await expect.poll(() => find('.main')).not.toBeNull();
  return host;
}

const sizeOf = (element: Element) => {
  const { width, height } = element.getBoundingClientRect();
  return [Math.round(width), Math.round(height)];
};

it('enlarges the picture under the pointer, and a thumbnail puts another one in its place', async () => {
  const click = handle(VWEC.CELL_CLICK);
  const host = await show();
  await userEvent.click(page.getByAltText('green'));
  expect(find('.main').getAttribute('src')).toBe(views[1]?.PICTURE);
  // Tab goes from the green thumbnail to the blue one, and Enter works there like a click.
  await userEvent.keyboard('{Tab}{Enter}');
  expect(find('.main').getAttribute('src')).toBe(views[2]?.PICTURE);
  // The thumbnails are marked with `data-action`, yet choosing one isn't told as a click on a
  // cell.
  expect(click).not.toHaveBeenCalled();

  await userEvent.hover(find('.main'), { position: { x: 75, y: 150 } });
  await expect.poll(() => find('.web-zoom')?.getAttribute('src')).toBe(views[2]?.LARGE);
  const zoom = find('.web-zoom');
  // As wide as the main picture, and as high as its `height` attribute says, in spite of the
  // quotes inside that.
  expect([zoom.clientWidth, zoom.clientHeight]).toEqual([300, 400]);
  // The pointer is at 75 of 300 and at 150 of 200, which makes 25 and 75 percent.
  expect(zoom.style.objectPosition.split(' ').map((side) => Math.round(parseFloat(side)))).toEqual([
    25, 75,
  ]);
  await userEvent.hover(page.getByAltText('red'));
  expect(find('.web-zoom')).toBeNull();
  await userEvent.hover(find('.main'));
  // Removes the widget while the pointer still rests on the picture. The enlargement has to go
  // with it.
  $(host).remove();
  expect(find('.web-zoom')).toBeNull();
});

// Without settings a slide is 120 by 34, and 360 is the length of three. With them, two slides of
// 88 take 176, which fits into 184.
it.each([
  ['', [120, 34], 360],
  ['[img-slideWidth]="88" [img-slideHeight]="66" [max-imgslides]="2"', [88, 66], 184],
])(
  'slides with the settings "%s" stand side by side, with an end on both sides',
  async (sizes, size, length) => {
    const host = await show(sizes);
    const slides = find('[fancy-box]');
    // Four slides of 120 need 480, so at this width some stay out of sight and the arrow has work
    // to do.
    if (!sizes) host.style.width = '460px';
    const [back, on] = ['Previous', 'Next'].map((name) => page.getByRole('button', { name }));
    await expect.poll(() => on?.query()).not.toBeNull();
    expect(sizeOf(slides.firstElementChild as Element)).toEqual(size);
    expect(slides.clientWidth).toBeGreaterThanOrEqual(length);
    await expect.element(back as never).toBeDisabled();
    await userEvent.click(on as never);
    // One press moves on by the visible width, which is enough here to reach the last of four
    // slides.
    await expect.element(on as never).toBeDisabled();
    await expect.element(back as never).toBeEnabled();
  },
);
