import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { apply } from '#core/values/copy';
import { id } from '#core/values/ids';
import { isFunction, isObject, isString } from '#core/values/kinds';
import { elementNamed } from '#kit/document/markup/controls';
import { mask, unmask } from '../masks/mask';
import { stateStore } from '../state/stateStore';
import { setTip } from '../tips/setTip';
import { enterComponent, leaveTable } from './componentTable';
import type { Container } from './container';
import { type Binding, Emitter, type EmitterSettings } from './emitter';
import { type Content, type ContentTemplate, drawContent, setContent } from './setContent';
import { type Size, sizeText, watchSize } from './sizes';
import { createTypeTable, type TypedSettings } from './types';
import '../styles/sizes.css';
import './component.css';

/** A plug-in listens to the events of its component. */
export interface Plugin {
  init(component: Component): void;
}

export interface ComponentSettings extends EmitterSettings, TypedSettings {
  id?: string;
  itemId?: string;
  name?: string;
  cls?: string;
  style?: string | Partial<CSSStyleDeclaration>;
  hidden?: boolean;
  /** True if a hidden component keeps its room on the page. */
  keepsPlace?: boolean;
  disabled?: boolean;
  width?: Size;
  height?: Size;
  minWidth?: Size;
  minHeight?: Size;
  maxWidth?: Size;
  maxHeight?: Size;
  autoWidth?: boolean;
  autoHeight?: boolean;
  /** With "y" the content scrolls up and down only. */
  autoScroll?: boolean | 'y';
  tip?: string;
  html?: Content;
  tpl?: ContentTemplate;
  data?: object;
  /** The parent of the component, which is then drawn at once. */
  renderTo?: HTMLElement | string;
  /** True if the user's own arrangement is stored until the session ends. */
  stateful?: boolean;
  /** The key of the stored state, by default the id. */
  stateId?: string;
  /** The events after which the state is saved, in addition to "statechange". */
  savedOn?: string[];
  plugins?: (Plugin | string)[];
  /** Settings for the layout of the owner. */
  ctCls?: string;
  columnWidth?: number;
  anchor?: string;
  flex?: number;
  region?: string;
  colspan?: number;
  rowspan?: number;
  owner?: Container;
}

const components = createTypeTable<Component>('component');
const plugins = createTypeTable<Plugin>('plug-in');

// The class has its own settings, which the callers of `create` know by the type's name.
// biome-ignore lint/suspicious/noExplicitAny: see above
export function registerType(name: string, type: new (settings: any) => Component): void {
  type.prototype.xtype = name;
  components.register(name, type);
}

export const registerPlugin = plugins.register;

/** Makes a component from its settings. A ready one passes through, and an unknown type is logged. */
export const create = components.create;

const findParent = (parent: HTMLElement | string): HTMLElement =>
  isString(parent) ? (elementNamed(parent) ?? document.body) : parent;

const sizeNames = ['width', 'height', 'minWidth', 'minHeight', 'maxWidth', 'maxHeight'] as const;

/** Returns the classes in `cls`, which are added to the element when it is drawn. */
const namesIn = (classes = ''): string[] => classes.split(/\s+/).filter(Boolean);

/**
 * The base of all components in the toolkit. Its constructor runs before the fields of a subclass are set, so a
 * subclass returns its defaults from `derive`. Only required fields need `declare`.
 */
export class Component extends Emitter {
  declare xtype: string;
  declare id: string;
  itemId?: string;
  name?: string;
  cls?: string;
  style?: ComponentSettings['style'];
  hidden?: boolean;
  keepsPlace?: boolean;
  disabled?: boolean;
  width?: Size;
  height?: Size;
  minWidth?: Size;
  minHeight?: Size;
  maxWidth?: Size;
  maxHeight?: Size;
  autoWidth?: boolean;
  autoHeight?: boolean;
  autoScroll?: boolean | 'y';
  tip?: string;
  html?: Content;
  tpl?: ContentTemplate;
  data?: object;
  renderTo?: HTMLElement | string;
  stateful?: boolean;
  stateId?: string;
  savedOn?: string[];
  plugins?: (Plugin | string)[];
  /** The class of the table cell in which the component stands. */
  ctCls?: string;
  columnWidth?: number;
  anchor?: string;
  flex?: number;
  region?: string;
  colspan?: number;
  rowspan?: number;

  declare element: HTMLElement;
  owner?: Container;
  /** The owner of the component, if that belongs to the framework. */
  parentCt?: unknown;
  declare rendered: boolean;
  private isRendering?: boolean;
  declare isDestroyed: boolean;
  private masking?: [text?: string, className?: string];
  private reportedSize?: string;

  constructor(settings?: ComponentSettings) {
    super(settings);
  }

  override construct(settings: ComponentSettings = {}): void {
    super.construct({ ...this.derive(settings), ...settings });
    this.rendered = false;
    this.isDestroyed = false;
    const madeUpId = id();
    this.id ||= madeUpId;
    this.initComponent();
    // The class may have changed the id, or cleared it to get a new one.
    this.id ||= madeUpId;
    enterComponent(this);
    for (const given of this.plugins ?? []) {
      const plugin = isString(given) ? plugins.create(given) : given;
      plugin?.init(this);
    }
    if (this.stateful) this.restoreState();
    if (this.renderTo) this.render(this.renderTo);
  }

  /** Returns the defaults of the class, and its settings from metadata. The caller's settings win. */
  protected derive(_settings: object): object {
    return {};
  }

  initComponent(): void {}

  /** Returns the state to store. */
  getState(): object | undefined {
    return undefined;
  }

  /** Applies a stored state before the drawing. */
  applyState(state: object): void {
    apply(this, state);
  }

  saveState(): void {
    const state = this.stateful && !this.isDestroyed && this.getState();
    if (!state || !this.fireEvent('beforestatesave', this, state)) return;
    stateStore.set(this.stateKey, state);
    this.fireEvent('statesave', this, state);
  }

  private get stateKey(): string {
    return this.stateId ?? this.id;
  }

  private restoreState(): void {
    for (const event of ['statechange', ...(this.savedOn ?? [])]) {
      this.on(event, () => this.saveState());
    }
    const state = stateStore.get<object>(this.stateKey);
    if (!state || !this.fireEvent('beforestaterestore', this, state)) return;
    this.applyState(state);
  }

  /** Draws the component, once. A step that fails is logged, and the next one follows. */
  render(parent: HTMLElement | string, before: Node | null = null): void {
    // During a step the owner may lay out, which calls this method again.
    if (this.rendered || this.isRendering || this.isDestroyed) return;
    this.isRendering = true;
    if (this.fireEvent('beforerender', this)) this.runSteps(findParent(parent), before);
    this.isRendering = false;
  }

  private runSteps(parent: HTMLElement, before: Node | null): void {
    runSafely(() => this.onRender(parent, before));
    // Even when that step has failed, the steps below and the owner's layout need an element.
    if (!this.element) Component.prototype.onRender.call(this, parent, before);
    this.rendered = true;
    this.dress();
    this.fireEvent('render', this);
    runSafely(() => this.writeContent());
    runSafely(() => this.afterRender());
    if (this.hidden) runSafely(() => this.onHide());
    if (this.disabled) runSafely(() => this.onDisable());
    this.fireEvent('afterrender', this);
    runSafely(() => this.doLayout());
    if (this.masking) mask(this.element, ...this.masking);
    this.followSize();
  }

  protected override addBinding(event: string, binding: Binding): void {
    super.addBinding(event, binding);
    if (event.toLowerCase() === 'resize') this.followSize();
  }

  /** The browser watches the size only if somebody listens to it. */
  private followSize(): void {
    const isHeard = this.onResize !== Component.prototype.onResize || this.listeners.resize;
    if (this.rendered && isHeard) watchSize(this, this.element);
  }

  /** Makes the element, unless the subclass has already done so, and adds it to the page. */
  onRender(parent: HTMLElement, before: Node | null): void {
    this.element ??= document.createElement('div');
    parent.insertBefore(this.element, before);
  }

  afterRender(): void {
    this.initEvents();
  }

  initEvents(): void {}

  /** Does nothing, since only containers have a layout. */
  doLayout(): void {}

  onResize(_width: number, _height: number): void {}

  onShow(): void {
    this.element?.classList.remove('x-hidden', 'vq-unseen');
  }

  onHide(): void {
    this.element?.classList.add(this.keepsPlace ? 'vq-unseen' : 'x-hidden');
  }

  onEnable(): void {
    this.element?.removeAttribute('aria-disabled');
  }

  onDisable(): void {
    this.element?.setAttribute('aria-disabled', 'true');
  }

  beforeDestroy(): void {}

  onDestroy(): void {}

  show(): void {
    if (!this.hidden || this.isDestroyed || !this.fireEvent('beforeshow', this)) return;
    this.hidden = false;
    if (this.rendered) this.onShow();
    this.fireEvent('show', this);
  }

  hide(): void {
    if (this.hidden || this.isDestroyed || !this.fireEvent('beforehide', this)) return;
    this.hidden = true;
    if (this.rendered) this.onHide();
    this.fireEvent('hide', this);
  }

  setVisible(isVisible: boolean): void {
    if (isVisible) this.show();
    else this.hide();
  }

  /** Says whether neither this component nor one around it is hidden. */
  isVisible(): boolean {
    return !this.isDestroyed && !this.hidden && (this.owner?.isVisible() ?? true);
  }

  enable(): void {
    if (!this.disabled || this.isDestroyed) return;
    this.disabled = false;
    if (this.rendered) this.onEnable();
    this.fireEvent('enable', this);
  }

  disable(): void {
    if (this.disabled || this.isDestroyed) return;
    this.disabled = true;
    if (this.rendered) this.onDisable();
    this.fireEvent('disable', this);
  }

  setDisabled(isDisabled: boolean): void {
    if (isDisabled) this.disable();
    else this.enable();
  }

  focus(): void {
    this.element?.focus();
  }

  setWidth(width: Size): void {
    this.setSize(width);
  }

  setHeight(height: Size): void {
    this.setSize(undefined, height);
  }

  /** A size that isn't given stays as it is. */
  setSize(width = this.width, height = this.height): void {
    Object.assign(this, { width, height });
    if (!this.rendered) return;
    this.writeSizes();
    this.noteSize(this.getWidth(), this.getHeight());
  }

  /** Returns the outer width. */
  getWidth(): number {
    return this.rendered ? this.element.offsetWidth : Number(this.width) || 0;
  }

  getHeight(): number {
    return this.rendered ? this.element.offsetHeight : Number(this.height) || 0;
  }

  /** Raises "resize" for a new size. A hidden component has none. */
  noteSize(width: number, height: number): void {
    const size = `${width} ${height}`;
    if (this.isDestroyed || width + height === 0 || size === this.reportedSize) return;
    this.reportedSize = size;
    runSafely(() => this.onResize(width, height));
    this.fireEvent('resize', this, width, height);
  }

  addClass(classes: string): this {
    this.cls = [...new Set([...namesIn(this.cls), ...namesIn(classes)])].join(' ');
    this.element?.classList.add(...namesIn(classes));
    return this;
  }

  removeClass(classes: string): this {
    const removed = namesIn(classes);
    this.cls = namesIn(this.cls)
      .filter((name) => !removed.includes(name))
      .join(' ');
    this.element?.classList.remove(...removed);
    return this;
  }

  setAutoScroll(autoScroll: boolean | 'y'): this {
    this.autoScroll = autoScroll;
    if (this.rendered) this.writeScrolling();
    return this;
  }

  /** Covers the component during a wait, with a text that says so. */
  mask(text?: string, className?: string): void {
    if (this.isDestroyed) return;
    this.masking = [text, className];
    if (this.rendered) mask(this.element, text, className);
  }

  unmask(): void {
    this.masking = undefined;
    if (this.rendered) unmask(this.element);
  }

  isMasked(): boolean {
    return Boolean(this.masking);
  }

  /** The part of the component that code for all bindings uses: it masks the element, or reads it from `dom`. */
  get el(): Pick<this, 'mask' | 'unmask' | 'isMasked' | 'dom'> {
    return this;
  }

  get dom(): HTMLElement {
    return this.element;
  }

  /** Shows other content: values for the template, if there is one, else text or nodes. */
  update(content: Content | object): void {
    if (this.tpl && isObject(content)) this.data = content;
    else this.html = content as Content;
    if (this.rendered) this.writeContent();
  }

  /** The element with the content, or with the children of a container. */
  get contentElement(): HTMLElement {
    return this.element;
  }

  getXType(): string {
    return this.xtype;
  }

  /** Returns the nearest container around this component that is of a type, or that passes a test. */
  findOwner(wanted: string | ((owner: Container) => boolean)): Container | undefined {
    const { owner } = this;
    if (!owner) return undefined;
    const isWanted = isFunction(wanted) ? wanted(owner) : components.isOfType(owner, wanted);
    return isWanted ? owner : owner.findOwner(wanted);
  }

  override destroy(): void {
    if (this.isDestroyed || !this.fireEvent('beforedestroy', this)) return;
    this.isDestroyed = true;
    runSafely(() => this.beforeDestroy());
    this.destroyChildren();
    runSafely(() => this.onDestroy());
    this.owner?.release(this);
    leaveTable(this);
    if (this.element) needs.removeElement(this.element);
    super.destroy();
  }

  /** Does nothing, since only containers have children. */
  protected destroyChildren(): void {}

  private dress(): void {
    const { element, id: ownId, itemId, xtype, cls, style, tip } = this;
    element.id = ownId;
    if (itemId) element.dataset.itemId = itemId;
    if (xtype) element.dataset.itemType = xtype;
    element.classList.add(...namesIn(cls));
    if (isString(style)) element.style.cssText += style;
    else apply(element.style, style);
    if (tip) setTip(element, tip);
    this.writeSizes();
    if (this.autoScroll !== undefined) this.writeScrolling();
  }

  /** Writes the sizes. One that isn't set may come from `style`. */
  private writeSizes(): void {
    const { style } = this.element;
    for (const name of sizeNames) {
      if (this[name] !== undefined) style[name] = sizeText(this[name]);
    }
    if (this.autoWidth) style.width = 'auto';
    if (this.autoHeight) style.height = 'auto';
  }

  private writeScrolling(): void {
    const { autoScroll, contentElement } = this;
    const { style } = contentElement;
    style.overflowY = autoScroll ? 'auto' : '';
    style.overflowX = autoScroll === 'y' ? 'hidden' : style.overflowY;
  }

  protected writeContent(): void {
    if (this.tpl) setContent(this.contentElement, drawContent(this.tpl, this.data));
    else if (this.html !== undefined) setContent(this.contentElement, this.html);
  }
}

registerType('component', Component);
