/*
 * Builds a titled panel with a text on top and a scrolling strip of picture tiles beneath. Two
 * parallel lists, the keys and the addresses, feed the tiles, and the same position in both makes
 * a pair. They come from the item's rows or raw lists at first, and later from code that replaces
 * both at once and rebuilds the strip. The text is filled separately, from the model.
 */
import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import { htmlDecode } from '#core/values/texts';
import type { Count, OptionRow } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { storedValue } from '#forms/rows/fieldAddress';
import { pictureAddress } from '#kit/files/pictureAddress';
import { ButtonScrollingPanel } from '../../controls/scrolling/buttonScrollingPanel';
import { formItem } from '../../forms/items/formItem';
import { groupTitle } from '../../forms/items/groupTitle';
import { numberOf } from '../../forms/items/itemSettings';
import { Component, registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { bundleOf } from '../base/markerRules';
import { ImageTile } from './imageTile';
import './imagePanel.css';

interface ImagePanelItem extends ItemConfig {
  hideLabelInd?: string;
  containerHeight?: Count;
}

const usualHeight = 120;
const tileWidth = 100;

/** Shows pictures in a row that scrolls sideways, below the content that the model has for the item. */
export class ImagePanel extends formItem(Panel) {
  hideLabelInd?: string;
  declare containerHeight: number;
  addData?: OptionRow[];
  rawKeys?: unknown[];
  rawValues?: unknown[];
  declare private keys: unknown[];
  declare private addresses: unknown[];
  declare private text: Component;
  declare private strip: ButtonScrollingPanel;

  override settingsOf(item: ImagePanelItem) {
    return {
      ...super.settingsOf(item),
      title: groupTitle(item),
      cls: `vq-form-images ${item.cls ?? ''}`,
      containerHeight: numberOf(item.containerHeight) ?? usualHeight,
      collapsible: false,
    };
  }

  override initComponent(): void {
    const { addData, rawKeys, rawValues, model, address } = this;
    // Rows win over the raw lists. Both columns are read from the same rows, so a key and its
    // address keep the same position.
    this.keys = addData?.length ? this.populateAddData(addData, 'rawKey') : (rawKeys ?? []);
    this.addresses = addData?.length
      ? this.populateAddData(addData, 'rawValue')
      : (rawValues ?? []);
    super.initComponent();
    this.text = new Component({ cls: 'vq-form-images-text' });
    this.strip = new ButtonScrollingPanel({
      height: this.containerHeight,
      amountOfxScroll: tileWidth,
      scrollCmp: this.createItems(),
    });
    this.add(this.text, this.strip);
    // This writes into the text component, so it has to come after that one is made.
    this.setValue(storedValue(model.md, address));
  }

  populateAddData(rows: OptionRow[] | undefined, column: 'rawKey' | 'rawValue'): unknown[] {
    return (rows ?? []).map((row) => row[column]);
  }

  /** Returns a tile for each picture. */
  createItems(): ImageTile[] {
    const { keys, addresses, containerHeight, hideLabelInd, bundleKey } = this;
    return addresses.map((given, index) => {
      // A missing key becomes an empty text, so an address without a key still gets a tile. A key
      // beyond the last address gets none.
      const [key, address] = [String(keys[index] ?? ''), pictureAddress(given)];
      // With the usual height of 120, the tile is 115 high and its picture 80.
      return new ImageTile({
        address,
        label: bundleText(bundleOf({ bundleKey }), `LBL_${key}`) || key,
        hidesLabel: hideLabelInd === 'Y',
        width: tileWidth,
        height: containerHeight - 5,
        imageHeight: containerHeight - 40,
        // `disabled` is read at each click, so a change needs no new tiles. Key `A` with the
        // resolved address `b.png` is sent as `A$b.png`.
        choose: () => {
          if (!this.disabled) this.raiseFormEvent(VFEC.CLICK, `${key}$${address}`);
        },
      });
    });
  }

  /**
   * Tiles get their key and address when they are made, so new lists show only once the old tiles
   * are replaced.
   */
  reload(): void {
    this.strip.removeAll();
    this.strip.add(this.createItems());
    this.strip.doLayout();
  }

  updateComboRawStore(keys?: unknown[] | null, addresses?: unknown[] | null): void {
    // If either list is empty or missing, the old pictures stay, so this cannot clear the strip.
    if (!keys?.length || !addresses?.length) return;
    this.keys = keys;
    this.addresses = addresses;
    this.reload();
  }

  rePopulateAdditionaldata(rows?: OptionRow[]): void {
    this.updateComboRawStore(
      this.populateAddData(rows, 'rawKey'),
      this.populateAddData(rows, 'rawValue'),
    );
  }

  /** The value is content, which may be markup from outside. */
  setValue(value: unknown): void {
    this.text.update(String(value ?? ''));
  }

  setFieldLabel(label: string): void {
    this.setTitle(htmlDecode(label));
  }
}

registerType('wux-imagepanel', ImagePanel);
publish('varnel.formElement.ImagePanel', ImagePanel);
