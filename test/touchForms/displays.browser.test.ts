/*
 * Builds forms of many item types and compares three things: what the user sees, what the model
 * stores, and what the handlers hear. Changes come in through the user's actions, through the form
 * manager, or through a component itself, and each way has to leave field and model in agreement.
 * CLICK is not raised at the moment of the tap, so tests either poll for it or hold the timers and
 * run them by hand. The demonstration and the table layout are tried without a form.
 */
import '#kit/document/gestures/webViewGuards';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import type { ItemOverrides } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import '#kit/actions/addresses';
import { swipe } from '#kit/document/gestures/touchFixture';
import { WUXFormComponents } from '#kit/fields/demo/formComponents';
import { MockJS } from '#kit/fields/demo/mockData';
import type { ImagePicker } from '#kit/fields/image/imagePicker';
import { TableFormLayout } from '#kit/fields/layout/tableFormLayout';
import { group, item, mandatory } from '#server/builders/forms';
import { within } from '../suites/forms/fields/control';
import { holdTimers } from '../waiting';
import { openItems } from './openItems';

test('a typed field is checked when the user leaves it, and the whole form when it is sent', async () => {
  // Texts of the test's own make the messages predictable. {0} takes the label and {1} the limit,
  // which gives 'Name: at least 5'.
  const texts = { ERR_MANDATORY: '{0} is missing', ERR_MINLENGTH_EXCEED: '{0}: at least {1}' };
  const { manager, view, field, control } = await openItems([
    mandatory('NAME', 'TEXT', { plainLbl: 'Name', minLength: '5' }),
    item('CODE', 'TEXT', { vType: 'NUMERIC', minLength: '2' }),
    item('MAIL', 'TEXT', { vType: 'EMAIL' }),
    group('BOX', 'FIELD-SET', [item('A', 'TEXT'), item('B', 'TEXT')]),
  ]);
  // The texts are added after the form has been built and still apply, so they are looked up when
  // a message is made.
  VRB.appendBundle(VRB.getFWBundleKey(), texts);
  expect(view.querySelector('label[for=NAME_field]')).toHaveTextContent('Name*');

  // Entering and leaving without typing is enough to ask for a mandatory value.
  await userEvent.click(control('NAME'));
  control('NAME').blur();
  expect(field('NAME').messages()).toEqual(['Name is missing']);
  expect(control('NAME').parentElement).toHaveClass('wux-form-bg');
  // Four characters are too few for the limit of five. 'Asha R' has six, as the blank counts.
  await field('NAME').enter('Asha');
  expect(field('NAME').messages()).toEqual(['Name: at least 5']);
  await field('NAME').enter('Asha R');
  expect(field('NAME').messages()).toEqual([]);

  // Three characters satisfy the minimum of two, so the one message is about the letter.
  await field('CODE').enter('12a');
  expect(field('CODE').messages()).toHaveLength(1);
  // The minimum length does not apply to an optional field that is empty.
  await field('CODE').enter('');
  expect(field('CODE').messages()).toEqual([]);

  await field('MAIL').enter('abc');
  // The second check must give the same answer and must not add the message again.
  expect([manager.isFormValid(), manager.isFormValid()]).toEqual([false, false]);
  expect(field('MAIL').messages()).toHaveLength(1);

  // A is hidden by itself before its box is hidden and shown. Showing the box must not bring A
  // back, while B returns with it.
  manager.setVisibleFields(['A'], false);
  manager.setVisibleFields(['BOX'], false);
  manager.setVisibleFields(['BOX'], true);
  expect([field('A').isShown(), field('B').isShown()]).toEqual([false, true]);
});

test('in view mode choices show their labels, secrets a mask, and files can be loaded', async () => {
  // LATER has no choices yet and NONE has no files, so both show what a field without data looks
  // like.
  const items = [
    item('CITY', 'COMBO', { rawKeys: ['1', '2'], rawValues: ['Pune', 'Agra'] }),
    item('LATER', 'RADIO_GROUP'),
    item('PIN', 'PASSWORD'),
    item('FILES', 'UPLOADPANEL'),
    item('NONE', 'UPLOADPANEL'),
  ];
  const files = [{ filename: '<b>.pdf', enryptedFileName: 'AT-1' }];
  // The number 2 has to find the key '2', although the keys are texts.
  const data = { CITY: 2, LATER: 'S', PIN: 's3cret', FILES: files };
  const { manager, field, control, view } = await openItems(items, data, { mode: 'view' });
  expect(field('CITY').shown()).toBe('Agra');
  expect(field('LATER').shown()).toBe('--');
  // The value S was stored before its label was known. The new list alone changes the dashes to
  // the label, without setting the value again.
  manager.updateComboRawStore('LATER', ['G', 'S'], ['Goods', 'Service']);
  expect(field('LATER').shown()).toBe('Service');
  // The whole markup is searched, so the secret may not stand in an attribute either. The model
  // still holds it.
  expect(control('PIN').outerHTML).not.toContain('s3cret');
  expect(manager.model.getValue('PIN')).toBe('s3cret');
  expect(field('NONE').shown()).toBe('');

  // Replaced so that no file is really loaded. The double click below must give one call, with the
  // file's reference in attachmentRefNumber.
  const download = vi.spyOn(manager, 'downLoadFile').mockReturnValue();
  await userEvent.dblClick(within(view, '.staticFileUpload'));
  expect(download.mock.calls).toMatchObject([[{ attachmentRefNumber: 'AT-1' }]]);
});

test('a tap on a link or button raises CLICK after the typed text is stored', async () => {
  const locked = { disabled: true };
  const { manager, view, field, control, component } = await openItems(
    [item('NAME', 'TEXT'), item('MORE', 'HYPERLINK'), item('SEND', 'BUTTON')],
    {},
    { overrides: { MORE: locked, SEND: locked } },
  );
  const address = location.href;
  const heard: unknown[] = [];
  for (const id of ['MORE', 'SEND']) {
    // The model is read at the moment of the event, which shows whether the typed text had been
    // stored by then.
    manager.registerHandler(VFEC.CLICK, id, () => heard.push([id, manager.model.getValue('NAME')]));
  }
  // The field is not left before the tap, so the tap itself has to bring the text into the model.
  // The click is forced because the driver would otherwise wait for a disabled element to become
  // enabled.
  const typeAndTap = async (name: string, id: string) => {
    await userEvent.fill(control('NAME'), name);
    await userEvent.click(within(view, `#${id}`), { force: true });
  };
  await typeAndTap('Asha', 'MORE');
  await typeAndTap('Asha', 'SEND');
  manager.setEnabledFields(['MORE', 'SEND'], true);
  await typeAndTap('Ravi', 'MORE');
  // Had the taps on the disabled items been heard, 'Asha' entries would stand before this one.
  await expect.poll(() => heard).toEqual([['MORE', 'Ravi']]);
  await typeAndTap('Devi', 'SEND');
  await expect.poll(() => heard.slice(1)).toEqual([['SEND', 'Devi']]);
  // A tap on the link raises the event and does not lead to another address.
  expect(location.href).toBe(address);

  component('SEND').setValue('<i>Go</i>');
  expect(field('SEND').shown()).toBe('<i>Go</i>');
  manager.setVisibleFields(['SEND'], false);
  manager.setVisibleFields(['SEND'], true);
  // After hiding and showing, no display value is left on the element, so the style sheet decides
  // again.
  expect(within(view, '#SEND').style.display).toBe('');
});

test('links, buttons and pictures work in a locked section, and stay disabled in an opened one', async () => {
  // The second picture has null for its key and its address. It is still drawn, and a tap on it
  // reports '$', the separator with nothing on either side.
  const views = { rawKeys: ['A', null], rawValues: ['img/a.png', null] };
  const { manager, view, component } = await openItems(
    [
      group('BOX', 'FIELD-SET', [
        item('MORE', 'HYPERLINK'),
        item('OPEN', 'HYPERLINK'),
        item('SHUT', 'HYPERLINK'),
        item('SEND', 'BUTTON'),
        item('VIEWS', 'IMAGEPANEL', views),
      ]),
    ],
    {},
    {
      overrides: {
        OPEN: { readOnly: 'N' } as ItemOverrides,
        SHUT: { readOnly: 'Y' } as ItemOverrides,
      },
    },
  );
  const heard: unknown[] = [];
  for (const id of ['MORE', 'OPEN', 'SHUT', 'SEND', 'VIEWS']) {
    // Pictures pass a key, which is recorded. The other items pass none, so their id stands in for
    // it.
    manager.registerHandler(VFEC.CLICK, id, (_form, _event, _id, key) => heard.push(key ?? id));
  }
  holdTimers();
  const tapAll = () => {
    // The handlers write to this same array, so it is emptied and not replaced.
    heard.length = 0;
    for (const one of view.querySelectorAll<HTMLElement>('.wux-hyperlink, #SEND, img')) one.click();
    vi.runAllTimers();
    return heard.toSorted();
  };
  manager.setReadOnlyFields(['BOX'], true);
  // The locked section does not stop taps. Only SHUT is missing, because it is read-only by its
  // own setting.
  expect(tapAll()).toEqual(['$', 'A$img/a.png', 'MORE', 'OPEN', 'SEND']);
  // The items are disabled while the section is locked. Opening the section afterwards must not
  // enable them.
  manager.setEnabledFields(['MORE', 'OPEN', 'SEND', 'VIEWS'], false);
  manager.setReadOnlyFields(['BOX'], false);
  expect(tapAll()).toEqual([]);
  expect(component('MORE').getControl()?.id).toBe('MORE');
});

test('a button that its own handler disables takes no further tap', async () => {
  const { manager, view } = await openItems([item('SEND', 'BUTTON')]);
  const send = vi.fn(() => manager.setEnabledFields(['SEND'], false));
  manager.registerHandler(VFEC.CLICK, 'SEND', send);
  holdTimers();
  // Both taps come before any timer runs. The first handler then disables the button, and the tap
  // that is still waiting must come to nothing.
  within(view, '#SEND').click();
  within(view, '#SEND').click();
  vi.runAllTimers();
  expect(send).toHaveBeenCalledOnce();
});

test('formatted text is stored while the user is at it, and can be edited by key', async () => {
  // The stored text carries an event attribute, which is gone from what the model holds after the
  // first edit.
  const { manager, view, field } = await openItems([item('NOTE', 'HTMLEDITOR')], {
    NOTE: '<p onclick="steal()">Teak</p>',
  });
  await expect.poll(() => field('NOTE').shown()).toBe('Teak');
  const area = within(view, '.html-editor');
  // Selects the whole paragraph, so that bold applies to all of it.
  await userEvent.tripleClick(area);
  await userEvent.click(within(view, '[data-edit="bold"]'));
  await expect.poll(() => manager.model.getValue('NOTE')).toBe('<p><b>Teak</b></p>');
  // The editor keeps the focus here, so the model follows the keys without waiting for a blur.
  await userEvent.keyboard('{End}{Backspace}');
  await expect.poll(() => manager.model.getValue('NOTE')).toBe('<p><b>Tea</b></p>');
});

test('a picked picture replaces the one before, and a reset brings the first one back', async () => {
  const first = 'images/oak.png';
  const { manager, view, component, control } = await openItems([item('PHOTO', 'IMAGE_PICKER')], {
    PHOTO: first,
  });
  // Reads the attribute and not the property, since the property would give the full address.
  const addresses = () =>
    Array.from(view.querySelectorAll('img'), (one) => one.getAttribute('src'));
  const pick = (text: string) =>
    userEvent.upload(control('PHOTO'), new File([text], 'a.png', { type: 'image/png' }));
  // The second file is picked without waiting for the first to be stored. The later pick must win,
  // and one picture remains.
  await pick('one');
  await pick('two');
  const second = `data:image/png;base64,${btoa('two')}`;
  await expect.poll(() => manager.model.getValue('PHOTO')).toBe(second);
  expect(addresses()).toEqual([second]);

  component('PHOTO').setValue('images/teak.png');
  expect(addresses()).toEqual(['images/teak.png']);
  // A script address is not shown, and the picture before it is removed as well.
  component('PHOTO').setValue('javascript:steal()');
  expect(addresses()).toEqual([]);
  await pick('two');
  await expect.poll(addresses).toEqual([second]);
  // The reset goes back to the value that the form was opened with, past all picks and the values
  // set by code.
  manager.reset();
  expect(addresses()).toEqual([first]);
  expect(manager.model.getValue('PHOTO')).toBe(first);

  // A VALIDATE handler that returns false refuses the pick, so the picture in place stays.
  const refuse = vi.fn(() => false);
  manager.registerHandler(VFEC.VALIDATE, 'PHOTO', refuse);
  await pick('three');
  await expect.poll(() => refuse.mock.calls.length).toBe(1);
  expect(addresses()).toEqual([first]);
  // If the same file is picked again, the browser only reports it after the input has been cleared.
  expect(control('PHOTO')).toHaveValue('');
});

test('a picture that cannot be read leaves the stored one in its place', async () => {
  const first = 'images/oak.png';
  const { manager, view, component } = await openItems([item('PHOTO', 'IMAGE_PICKER')], {
    PHOTO: first,
  });
  // The spy sits on the prototype and affects all readers of the page, so it is restored at the
  // end.
  const read = vi.spyOn(FileReader.prototype, 'readAsDataURL');
  onTestFinished(() => read.mockRestore());
  // The error is raised inside the call itself, so it reaches only handlers that were attached
  // before reading began.
  read.mockImplementation(function (this: FileReader) {
    this.dispatchEvent(new ProgressEvent('error'));
  });
  await component<ImagePicker>('PHOTO').displayAsImage(new File(['oak'], 'a.png'));
  // The failed read brings a message, which has to be closed first.
  await page.getByRole('button', { name: 'OK' }).click();
  expect(view.querySelector('img')?.getAttribute('src')).toBe(first);
  expect(manager.model.getValue('PHOTO')).toBe(first);
});

test('a script shows a picture in an element of its own, and the field stays as it is', async () => {
  const { manager, view, component } = await openItems([item('PHOTO', 'IMAGE_PICKER')], {
    PHOTO: 'images/oak.png',
  });
  const place = document.body.appendChild(document.createElement('div'));
  place.id = 'CARD_PICTURE';
  const picture = new File(['oak'], 'elm.png', { type: 'image/png' });
  const picker = component<ImagePicker>('PHOTO');
  // Two calls for the same element run at once. They must leave one picture and not two.
  await Promise.all([1, 2].map(() => picker.displayAsImage(picture, 'CARD_PICTURE')));
  const shown = [...place.querySelectorAll('img')].map(({ src }) => src);
  expect(shown).toEqual([expect.stringMatching(/^data:image\/png/)]);
  expect(view.querySelector('img')?.getAttribute('src')).toBe('images/oak.png');
  expect(manager.model.getValue('PHOTO')).toBe('images/oak.png');
  // Without a file the element is emptied.
  await picker.displayAsImage(undefined, 'CARD_PICTURE');
  expect(place.childElementCount).toBe(0);
  // This id names the field's own preview, so here the picture also becomes the value of the
  // field.
  await picker.displayAsImage(picture, 'PHOTO_ImagePickerPreview');
  expect(manager.model.getValue('PHOTO')).toBe(shown[0]);
});

test('a file that is no picture is refused with a word, and the picture stays', async () => {
  const first = 'images/oak.png';
  const { manager, view, control } = await openItems([item('PHOTO', 'IMAGE_PICKER')], {
    PHOTO: first,
  });
  // The upload goes straight to the input, so the type is judged after the choice and not only by
  // what the file dialog offers.
  await userEvent.upload(
    control('PHOTO'),
    new File(['%PDF'], 'bill.pdf', { type: 'application/pdf' }),
  );
  await expect.element(page.getByText('Please upload image file')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  expect(view.querySelector('img')?.getAttribute('src')).toBe(first);
  expect(manager.model.getValue('PHOTO')).toBe(first);
});

test('pictures whose lists are empty texts keep their places', async () => {
  // An empty text takes the place of a list here. The items must still be built, since findField
  // would give null for one that was left out.
  const lists = { rawKeys: '', rawValues: '' };
  const { manager } = await openItems([
    item('LOGO', 'LOGO', lists),
    item('VIEWS', 'IMAGEPANEL', lists),
  ]);
  expect([manager.findField('LOGO'), manager.findField('VIEWS')]).not.toContain(null);
});

test('a row of pictures goes round, and a tap tells which one was meant', async () => {
  // The caption of key A is looked up as LBL_A in the bundle that the item names.
  VRB.appendBundle('goods', { LBL_A: 'Front' });
  const { manager, view } = await openItems([
    item('VIEWS', 'IMAGEPANEL', {
      bundleKey: 'goods',
      rawKeys: ['A', 'B', 'C'],
      rawValues: ['img/a.png', 'img/b.png', 'img/c.png?a=1&amp;b=2'],
    }),
  ]);
  const clicked = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'VIEWS', (_form, _event, _id, key) => clicked(key));
  const strip = within(view, '.vq-pictures');
  const { left, top } = within(strip, 'ul').getBoundingClientRect();
  // Looks through the elements at a point near the upper left corner of the strip, so it finds the
  // picture that is really in sight there, even if a control lies above it.
  const firstKey = () =>
    document
      .elementsFromPoint(left + 20, top + 20)
      .find((one) => one.matches('img'))
      ?.getAttribute('itemId');
  expect(within(strip, '.labelAlign')).toHaveTextContent('Front');
  // One step back from the first picture leads round to the last. The entity in its address has
  // been decoded.
  await userEvent.click(within(strip, '[data-step="-1"]'));
  expect(firstKey()).toBe('C$img/c.png?a=1&b=2');
  expect(within(strip, '.active')).toHaveTextContent('3');
  // One step forward from the last leads to the first, and the link then goes to the second.
  await userEvent.click(within(strip, '[data-step="1"]'));
  await userEvent.click(within(strip, 'a[href="#2"]'));
  expect(firstKey()).toBe('B$img/b.png');
  // A tap reports the key and the address, joined by a dollar sign.
  await userEvent.click(within(strip, '[itemId="B$img/b.png"]'));
  expect(clicked.mock.calls).toEqual([['B$img/b.png']]);

  // By key the user comes to each picture, also to one that is out of sight.
  within(strip, '[itemId="B$img/b.png"]').focus();
  await userEvent.keyboard('{Enter}');
  // The focus moves back to A, which is out of sight, and the strip scrolls fully to it. Enter and
  // the space bar both count as a tap.
  await userEvent.tab({ shift: true });
  expect([firstKey(), within(strip, 'ul').scrollLeft]).toEqual(['A$img/a.png', 0]);
  await userEvent.keyboard(' ');
  expect(clicked.mock.calls.slice(1)).toEqual([['B$img/b.png'], ['A$img/a.png']]);
  await userEvent.click(within(strip, 'a[href="#2"]'));

  const turned = vi.fn();
  // A swipe of 150 pixels to the left turns the strip from B to C. The surrounding view must not
  // receive it, or it could react to the same gesture.
  view.addEventListener('swipeleft', turned);
  await swipe([left + 200, top + 20], [left + 50, top + 20]);
  await expect.poll(firstKey).toBe('C$img/c.png?a=1&b=2');
  expect(turned).not.toHaveBeenCalled();
  // The links to single pictures have addresses such as #2, but following them leaves the page
  // address alone.
  expect(location.hash).toBe('');
});

// An upper-case ending with a query is accepted, and a text file is not. A blank default gives way
// to the raw value, whose comma does not split it. A script address is refused even with a
// picture's ending, and entities are decoded.
test.each([
  [{ defaultPath: 'img/a.PNG?v=2' }, 'img/a.PNG?v=2'],
  [{ defaultPath: 'img/a.txt' }, undefined],
  [{ defaultPath: ' ', rawValues: ['img/a,b.svg'] }, 'img/a,b.svg'],
  [{ defaultPath: 'data:image/x;base64,AA', setBase64: true }, 'data:image/x;base64,AA'],
  [{ defaultPath: 'javascript:a.png' }, undefined],
  [{ rawValues: ['a.png?a=1&amp;b=2'] }, 'a.png?a=1&b=2'],
])('a logo with %j shows %s', async (properties, address) => {
  const { view } = await openItems([item('LOGO', 'LOGO', properties)]);
  // A refused address leaves no picture at all, so the result is undefined.
  expect(view.querySelector('img')?.getAttribute('src')).toBe(address);
});

test.each([true, false])(
  'only a designer hears of an item that is not drawn: %s',
  async (designerMode) => {
    // The label holds a blank written as an entity, which must be decoded in the notice.
    const items = [item('MAP', 'EMPTY-FIELD', { plainLbl: 'Road&#32;map' })];
    const { view } = await openItems(items, {}, { designerMode });
    const notice = within(view, 'h4');
    expect(notice).toHaveTextContent('Sorry, currently Road map is not supported in JQM.');
    // The notice is in the page in both modes, and only its visibility differs.
    expect(notice.checkVisibility()).toBe(designerMode);
  },
);

test('the demonstration shows a field of each kind, up to the first that fails', () => {
  const { children } = MockJS.getFormComponentsData();
  const demonstration = () => new WUXFormComponents().getFormComponentsDOM();
  // Counted with the real data, before the spies are set up.
  expect(demonstration().childElementCount).toBe(children.length);

  onTestFinished(() => void vi.restoreAllMocks());
  const info = vi.spyOn(LOGGER, 'info');
  const given = vi.spyOn(MockJS, 'getFormComponentsData');
  // Copies the first real item and changes its id and type, so the outcome depends on the type.
  // The ids I0, I1 and so on tell which items were drawn.
  const typed = (...types: string[]) =>
    given.mockReturnValue({
      children: types.map((itemType, index) => ({
        ...children[0],
        itemId: `I${index}`,
        itemType,
      })) as typeof children,
    });
  // Blanks and lower case in a type do no harm. The COMBO leaves no element, yet the item after it
  // is still drawn.
  typed(' text ', 'COMBO', 'AMOUNT');
  expect(Array.from(demonstration().children, ({ id }) => id)).toEqual(['I0', 'I2']);
  // An item without a valid type ends the demonstration.
  typed('TEXT', 5 as never, 'TEXT');
  expect(demonstration().childElementCount).toBe(1);
  // With no types the list is empty, which is reported by the last two log texts below.
  typed();
  expect(demonstration().childElementCount).toBe(0);
  expect(info.mock.calls.flat()).toEqual([
    ' Invalid Josn FormComponents ',
    ' FormComponents length is : 0',
    ' FormComponents are not available',
  ]);
});

test('the second tap on a button whose form is not valid hits nothing that has moved there', async () => {
  const { manager, view, field } = await openItems([
    mandatory('CITY', 'TEXT'),
    item('SEND', 'BUTTON'),
  ]);
  // The check puts a message at the field above, which can move the button between two taps.
  manager.registerHandler(VFEC.CLICK, 'SEND', () => manager.isFormValid());
  const tapped = vi.fn();
  view.addEventListener('click', tapped);
  const send = field('SEND').control();
  await userEvent.click(send);
  await expect.poll(() => field('CITY').messages()).toHaveLength(1);
  // A detail of 2 marks the second click of a double click. The event bubbles, so the view would
  // hear it unless it was stopped on the way.
  send.dispatchEvent(new MouseEvent('click', { detail: 2, bubbles: true }));
  expect(tapped).toHaveBeenCalledOnce();
});

test('a table takes as many elements in each row as it has columns', () => {
  const layout = new TableFormLayout({ totalColumns: 2 });
  // Five elements in two columns fill two rows and leave a third with a single one.
  for (const text of 'abcde') layout.renderItem(document.createTextNode(text));
  const rows = Array.from(layout.getTableFormDOM().rows, (row) => row.textContent);
  expect(rows).toEqual(['ab', 'cd', 'e']);
});
