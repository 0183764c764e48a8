/*
 * Builds the toolbar items of an HtmlEditor from its enable settings. The tools call back into the
 * editor: toggles pass their own name as the command, while fonts, colours and links pass a chosen
 * value too. The editor later looks at the item ids to show the state of the selected text, so
 * names, ids and commands have to stay in step.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { isFireFox } from '#core/values/browser';
import type { Component } from '../base/component';
import type { Item } from '../base/container';
import { Button, type ButtonSettings } from '../buttons/button';
import { Menu } from '../menu/menu';
import { ColourPalette } from './colourPalette';
import { FontSelect } from './fontSelect';
import type { HtmlEditor } from './htmlEditor';
import { createLinkMenu } from './linkMenu';

/**
 * A key serves as item id, as part of the icon class and of the text key, and for toggles also as
 * the browser command that HtmlEditor runs and queries.
 */
const titles = {
  bold: 'Bold',
  italic: 'Italic',
  underline: 'Underline',
  increasefontsize: 'Larger text',
  decreasefontsize: 'Smaller text',
  forecolor: 'Text colour',
  backcolor: 'Background colour',
  justifyleft: 'Align left',
  justifycenter: 'Centre',
  justifyright: 'Align right',
  createlink: 'Link',
  insertorderedlist: 'Numbered list',
  insertunorderedlist: 'Bulleted list',
  sourceedit: 'Edit the markup',
};

type Tool = keyof typeof titles;

/** Makes a button that is named by its tip, also in the overflow menu. */
function createButton(tool: Tool, settings: ButtonSettings): Button {
  const title = frameworkText(`LBL_${tool.toUpperCase()}`, titles[tool]);
  return new Button({
    itemId: tool,
    cls: 'x-btn-icon',
    iconCls: `x-edit-${tool}`,
    tabIndex: -1,
    tip: title,
    overflowText: title,
    ...settings,
  });
}

/**
 * In Firefox the usual command would colour the whole paragraph. The other one needs styles in place of tags there,
 * which that browser writes when "useCSS" is false.
 */
function setColour(editor: HtmlEditor, command: Tool, colour: string): void {
  if (command !== 'backcolor' || !isFireFox()) {
    editor.run(command, colour);
    return;
  }
  // The order matters: the switch has to precede the colour it affects, and the last call turns it
  // back so that later commands don't write styles too.
  editor.run('useCSS', 'false');
  editor.run('hilitecolor', colour);
  editor.run('useCSS', 'true');
}

function createColourButton(editor: HtmlEditor, command: Tool, colour: string): Button {
  const palette = new ColourPalette({ colour });
  const menu = new Menu({ items: [palette], keys: false });
  // The palette hands out bare digits, and the command needs a CSS colour: "B3261E" is run as
  // "#B3261E".
  palette.on('select', (_: ColourPalette, chosen: string) => {
    menu.outermost.hide();
    setColour(editor, command, `#${chosen}`);
  });
  return createButton(command, { menu });
}

/** Makes the tools of an editor, in groups with lines between them. */
export function createTools(editor: HtmlEditor): Item[] {
  // Whatever a click does to the button itself, HtmlEditor.run ends by setting its pressed state
  // from what the browser reports for the selected text.
  const toggle = (command: Tool) =>
    createButton(command, { isToggle: true, handler: () => editor.run(command) });
  const setFont = (_: FontSelect, font: string) => editor.run('fontname', font);
  const groups: (Component[] | false)[] = [
    editor.enableFont && [new FontSelect({ itemId: 'fontname', listeners: { change: setFont } })],
    editor.enableFormatting && [toggle('bold'), toggle('italic'), toggle('underline')],
    editor.enableFontSize && [
      createButton('increasefontsize', { handler: () => editor.resizeText(1) }),
      createButton('decreasefontsize', { handler: () => editor.resizeText(-1) }),
    ],
    editor.enableColours && [
      createColourButton(editor, 'forecolor', '000000'),
      createColourButton(editor, 'backcolor', 'FFFFFF'),
    ],
    editor.enableAlignment && [
      toggle('justifyleft'),
      toggle('justifycenter'),
      toggle('justifyright'),
    ],
    editor.enableLinks && [
      createButton('createlink', { menu: createLinkMenu((address) => editor.link(address)) }),
    ],
    editor.enableLists && [toggle('insertorderedlist'), toggle('insertunorderedlist')],
    editor.enableSourceEdit && [
      createButton('sourceedit', { isToggle: true, handler: () => editor.toggleSource() }),
    ],
  ];
  // Hidden groups are dropped first, so that the index counts the groups that remain. With
  // enableFont false, the formatting group gets index 0 and no line before it.
  return groups
    .filter((group) => group !== false)
    .flatMap((group, index) => (index ? [{ xtype: 'separator' }, ...group] : group));
}
