import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { formBundleOf } from '../base/memberTexts';
import './informationPanel.css';

export interface InformationSettings extends PanelSettings {
  bundleKey?: string;
  /** The number of columns for the items. */
  columns?: number;
  rows?: number;
}

/** A panel with a frame and a fixed size. Its title comes from the bundle of its form. */
export class InformationPanel extends Panel {
  bundleKey?: string;
  columns?: number;
  rows?: number;
  declare private titleKey: string;

  constructor(settings?: InformationSettings) {
    super(settings);
  }

  protected override derive(settings: { id?: string }): object {
    return { ...super.derive(settings), name: settings.id };
  }

  override initComponent(): void {
    const { title, id, columns, rows } = this;
    this.titleKey = title || `LBL_${id}`;
    this.title = undefined;
    Object.assign(this, {
      frame: true,
      border: true,
      width: 300,
      height: 90,
      autoScroll: true,
      ctCls: 'infopanel',
      layout: 'table',
      layoutConfig: { columns, rows },
    });
    super.initComponent();
    this.addClass('vq-information');
    this.readTitle();
  }

  /** The title is read again, since code may have made the panel before its form. */
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.readTitle();
    super.onRender(parent, before);
  }

  private readTitle(): void {
    const bundleKey = this.bundleKey || formBundleOf(this);
    this.setTitle(bundleText(bundleKey, this.titleKey));
  }
}

publish('vq.formelement.InformationPanel', InformationPanel);
