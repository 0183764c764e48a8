/*
 * Draws each field template into a detached cell and checks the frame around its control: columns,
 * label, format hint, help and error container. A table states what each template should have, and
 * one generated test per row compares that with the markup in three label placements. A second
 * group takes the text field alone, and checks how its columns nest and how label markup is
 * cleaned.
 */
import 'templates:jqtbs_UITEMPLATES';
import './helpers';
import { describe, expect, test } from 'vitest';
import { templatePartials, templates } from '#workspace/templates/engine';
import '#workspace/templates/templateFunctions';
import { markers } from './markers';

/**
 * "inline" puts the label above for "INLINE" too, and "material" lays it into the control then.
 * "format" adds the format hint, and "bare" leaves the outer group out.
 */
const framed: [template: string, marks: string, errorPosition?: string][] = [
  ['wux-amountfield', 'inline material format help', 'default'],
  ['wux-autoSuggest', 'inline material help', 'autosuggest'],
  ['wux-button', 'help'],
  ['wux-checkbox', 'inline help', 'plain'],
  ['wux-checkboxgroup', 'inline help', 'plain'],
  ['wux-checkboxgroupstaticfield', 'bare help', 'plain'],
  ['wux-colorPicker', 'inline help', 'default'],
  ['wux-colorfield', 'help', 'default'],
  ['wux-combobox', 'inline help', 'autosuggest'],
  ['wux-datefield', 'inline material format help', 'autosuggest'],
  ['wux-displayratefield', 'inline help', 'default'],
  ['wux-editablelookup', 'inline material help', 'autosuggest'],
  ['wux-fileuploadpanel', 'inline help', 'default'],
  ['wux-htmleditor', 'inline'],
  ['wux-hyperlink', 'inline'],
  ['wux-iconcombobox', 'inline help', 'plain'],
  ['wux-itemselector', 'inline help', 'itemselector'],
  ['wux-label', 'inline'],
  ['wux-passwordfield', 'inline material format help', 'default'],
  ['wux-radiogroup', 'inline help', 'plain'],
  ['wux-radiogroupstaticfield', 'help', 'plain'],
  ['wux-ratefield', 'inline format help', 'default'],
  ['wux-sliderfield', 'inline help', 'default'],
  ['wux-spinnerfield', 'inline material help', 'spinner'],
  ['wux-staticamountfield', 'help', 'default'],
  ['wux-staticcombobox', 'bare help', 'autosuggest'],
  ['wux-staticdatefield', 'help', 'autosuggest'],
  ['wux-staticfield', 'help', 'default'],
  ['wux-statictextarea', 'help', 'default'],
  ['wux-textarea', 'inline material format help', 'default'],
  ['wux-textfield', 'inline material format help', 'default'],
  ['wux-widgetpanel', 'fixedShares'],
  ['vq-staticuploadpanel', 'help', 'default'],
  ['vq-toggle', 'inline help', 'plain'],
];

/**
 * Context entries override the defaults. A name without a template leaves the cell empty instead
 * of throwing, so the checks on its content fail.
 */
function draw(xtype: string, context: object = {}): HTMLElement {
  const cell = document.createElement('div');
  const field = { xtype, formId: 'F', itemId: 'CITY', fieldLabel: 'City', editableInd: true };
  cell.innerHTML = templates[`fdf/${xtype}`]?.({ ...field, ...context }) ?? '';
  return cell;
}

/**
 * Gives undefined if no container directly holds a hidden message, which is what rows without a
 * third entry expect. A container with the class vq_err_spinner after vq_err_position gives
 * "spinner", and one without such a pair gives "plain".
 */
function errorPositionIn(cell: HTMLElement): string | undefined {
  const container = cell.querySelector('[type=error_Msg_Container]:has(> [type=error_Msg].hidden)');
  if (!container) return undefined;
  return /vq_err_position vq_err_(\w+)/.exec(container.className)?.[1] ?? 'plain';
}

for (const [xtype, markText, errorPosition] of framed) {
  // Splitting makes includes compare whole marks, not parts of the text.
  const marks = markText.split(' ');
  test(`${xtype} has its frame in each placement`, () => {
    expect(templatePartials[`fdf/${xtype}`]).toEqual([]);
    // The case matters: "left" puts the label beside the control, while "TOP" and "INLINE" are
    // matched in capitals.
    for (const labelAlignType of ['TOP', 'INLINE', 'left']) {
      // Two columns select COL_2, so label and control should take 5 and 7 of the twelve parts. A
      // template marked "fixedShares" keeps 3 and 9 regardless.
      const formManager = { labelFieldPropostion: { COL_2: [5, 7] } };
      const context = { labelAlignType, formManager, metadata: { totalColumns: 2 }, helpInd: true };
      const cell = draw(xtype, context);
      const has = (selector: string) => cell.querySelector(selector) !== null;
      const isInline = labelAlignType === 'INLINE';
      // One comparison of whole objects shows every differing trait at once, and labelAlignType is
      // in both so that a failure names its placement.
      expect({
        labelAlignType,
        hasGroup: has(`.vq-form__group.vq-form__group-tm.vq-${xtype}-bs.CITY-bs`),
        isBeside: has(
          marks.includes('fixedShares') ? '.col-xs-3 + .col-xs-9' : '.col-xs-5 + .col-xs-7',
        ),
        isMaterial: has('.material-field'),
        hasFormat: has('#fbl_CITY.hidden') && has('[aria-labelledby="lbl_CITY fbl_CITY"]'),
        hasHelp: has('.vq-form__addon > .vq-form__help[type=Help_Msg]'),
        errorPosition: errorPositionIn(cell),
      }).toEqual({
        labelAlignType,
        hasGroup: !marks.includes('bare'),
        isBeside: labelAlignType === 'left' || (isInline && !marks.includes('inline')),
        isMaterial: isInline && marks.includes('material'),
        hasFormat: marks.includes('format'),
        hasHelp: marks.includes('help'),
        errorPosition,
      });
    }
  });
}

describe('the frame', () => {
  /** Names the columns, the input group and the clearing element as they are nested. */
  function outline(parent: Element | null): string {
    // Only div children count, so labels and inputs do not appear in the outline, nor does a div
    // nested inside them.
    const parts = [...(parent?.children ?? [])].filter(({ localName }) => localName === 'div');
    return parts
      .map((part) => {
        // A column is named by its width and another div by its full class text. A column of nine
        // that holds an input group thus reads "9(input-group)".
        const name = /col-xs-(\d+)/.exec(part.className)?.[1] ?? part.className;
        return outline(part) ? `${name}(${outline(part)})` : name;
      })
      .join(' ');
  }

  // Without a form manager the shares are 3 and 9. Lower case "top" is not taken as "TOP", so it
  // puts the label beside the control.
  test.each([
    [{ labelAlignType: 'TOP' }, '12 12(input-group) clearfix'],
    [{ labelAlignType: 'top' }, '3 9(input-group) clearfix'],
    [{ onlyInput: true }, '3 9(input-group clearfix)'],
    [{ hideLabel: true }, '12(input-group) clearfix'],
    [{ hideLabel: true, onlyInput: true }, 'input-group clearfix'],
  ])('%o gives %s', (context, expected) => {
    const cell = draw('wux-textfield', context);
    // The outline starts inside the outer group, whose own name is therefore not part of it.
    expect(outline(cell.firstElementChild)).toBe(expected);
    expect(cell.querySelectorAll('label[for="F-CITY"]')).toHaveLength(
      'hideLabel' in context ? 0 : 1,
    );
    // The context sets no helpInd, and the field is editable by default, so neither help nor a
    // disabled control may appear.
    expect(cell.querySelector('[type=Help_Msg], :disabled')).toBeNull();
  });

  test('a label is markup, and its marker stands directly in the label text', () => {
    const fieldLabel = `<b onclick="steal()">City</b>${markers.mandatory}`;
    const cell = draw('wux-textfield', { fieldLabel, editableInd: false });
    document.body.replaceChildren(cell);
    // Cleaning drops the handler but keeps the bold element.
    expect(cell.querySelector('#lbl_CITY b')?.outerHTML).toBe('<b>City</b>');
    // The child selector fails if the marker ends up inside the bold text or another wrapper.
    expect(cell.querySelector('#lbl_CITY > .mandatory.requiredInd')?.textContent).toBe('*');
    expect(cell.querySelector('input')).toBeDisabled();
  });
});
