/*
 * Turns calls on one wrapped widget into work on its view object, its DOM element or its frame.
 * Several public methods first ask isAPIValid and return without effect once the view has no
 * element, because a wrapper can outlive its widget. collapse and expand share fold, and show and
 * hide share toggle, so each pair differs in a flag. Lookups through findOwn stay within the
 * widget's own frame, whereas widgetDOM.find also reaches the children of a container. Loading the
 * module registers the class under WIDGET_WRAPPER and puts it on vq.lib.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isArray, isFunction, isString } from '#core/values/kinds';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { exportHandler } from '#kit/export/exportHandler';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { widgetHelp } from '#kit/widgets/helpHandler';
import { childWidgets } from '#kit/widgets/wrapper/childWidgets';
import { exportView } from '#kit/widgets/wrapper/exportView';
import { showError } from '#kit/widgets/wrapper/showError';
import { partNamed, rowExpander, unsupported } from '#kit/widgets/wrapper/targets';
import { widgets } from '#workspace/widgets/widgets';
import { isCollapsed } from '../widgets/collapsing';
import { saveView, withSavedViews } from '../widgets/savedViews';
import { showUnsupported } from '../widgets/unsupportedTool';
import { ListWrapper } from './listWrapper';

declare global {
  interface VqLib {
    widgetWrapper: typeof WidgetWrapper;
  }
}

type Index = number | string;

/** The title of a tab in a container widget, as text or as markup. */
interface ChildTitle {
  widgetId: string;
  title?: string;
  html?: string;
}

/** Offers business code the operations on a widget on the screen. */
export class WidgetWrapper extends ListWrapper {
  /**
   * For a container, each child is looked up by its id and refreshed, and a child that isn't found
   * is skipped. Other widgets prefer their view's refresh and fall back to reloadData.
   */
  refresh(): void {
    if (!this.isAPIValid()) return;
    const { widgetObject, isContainerWidget } = this;
    if (isContainerWidget) {
      for (const { WIDGET_ID = '' } of this.children) widgets.getWidget(WIDGET_ID)?.refresh();
    } else if (isFunction(widgetObject.refresh)) widgetObject.refresh();
    else widgetObject.reloadData?.();
  }

  /**
   * Is computed anew on each access. A widget without children or metadata gives an empty list, so
   * callers can loop without a check.
   */
  private get children() {
    const { md } = this.widgetObject;
    return this.isContainerWidget && md ? childWidgets(md.md) : [];
  }

  getChildWidgetIds(): object[] | undefined {
    return this.isAPIValid() ? this.children : undefined;
  }

  setTitle(title: string | ChildTitle | ChildTitle[]): void {
    if (!this.isAPIValid()) return;
    // A string names the widget itself, even if it is a container. Objects name the tabs of a
    // container.
    if (isString(title) || !this.isContainerWidget) {
      this.findOwn(frameParts.title).text(String(title));
      return;
    }
    // One child and a list of children take the same path. An entry without a widgetId is logged,
    // and the others still get their titles.
    for (const child of isArray(title) ? title : [title]) {
      if (child?.widgetId) this.nameTab(child);
      else LOGGER.error('Invalid API Arguments in set title');
    }
  }

  private nameTab({ widgetId, title = '', html }: ChildTitle): void {
    // For the container "A" and the child "B", the id is childApp_A_B_TabStrip. The escaping keeps
    // quotes and backslashes in the ids from breaking the attribute selectors below.
    const strip = CSS.escape(`childApp_${this.widgetId}_${widgetId}_TabStrip`);
    const label = this.widgetDOM.find(`[data-item-id="${strip}"] [data-item-id="tabStripLbl"]`);
    // If both forms are given, the markup wins, and it passes through cleanMarkup before it is
    // inserted.
    if (html) label.html(cleanMarkup(html));
    else label.text(title);
  }

  /** Without a row, this collapses the whole widget. */
  collapse(row?: Index): void {
    this.fold(true, row);
  }

  expand(row?: Index): void {
    this.fold(false, row);
  }

  private fold(isCollapsing: boolean, row?: Index): void {
    if (!this.isAPIValid()) return;
    // The comparison with undefined matters: row 0 is a row, and must not fold the whole widget.
    if (row !== undefined) {
      // The click goes only to a button with the class for the wanted change, so a row whose
      // button has the other class stays as it is.
      const wanted = isCollapsing ? '.vq-row-collapse' : '.vq-row-expand';
      this.widgetDOM.find(rowExpander(row)).filter(wanted).trigger('click');
      return;
    }
    const [tool] = this.findOwn(frameParts.collapseTool);
    // If the widget is already collapsed, the frame would open it.
    if (!tool || (isCollapsing && isCollapsed(tool))) return;
    this.frame?.expandCollapsePortlet(tool, !isCollapsing);
  }

  /**
   * HELP runs a help page and has no element to reveal, so it is handled before toggle. An unknown
   * part raises a visible error here, while hide only logs it.
   */
  show(part = '', value: Index = ''): void {
    if (!this.isAPIValid()) return;
    if (part.toUpperCase() === 'HELP') widgetHelp.execute(`${this.widgetId}_Help.htm`);
    else if (!this.toggle(part, value, true)) showError(unsupported(part));
  }

  hide(part = '', value: Index = ''): void {
    if (this.isAPIValid() && !this.toggle(part, value, false)) LOGGER.info(unsupported(part));
  }

  /** Returns false for a part that no widget has. */
  private toggle(part: string, value: Index, isShown: boolean): boolean {
    const name = part.toUpperCase();
    const toggleColumn = isShown ? 'showColumn' : 'hideColumn';
    // The column methods take the id before the index, so an index follows an empty id.
    if (name === 'COLUMN-ID') this[toggleColumn](this.widgetDOM, String(value));
    else if (name === 'COLUMN-INDEX') this[toggleColumn](this.widgetDOM, '', value);
    else {
      const selector = partNamed(name, value, this.family.rowAttribute);
      // An empty name is not a fault: without a selector, the whole widget is shown or hidden.
      if (name && !selector) return false;
      const elements = selector ? this.findOwn(selector) : this.widgetDOM;
      // The empty value removes the inline style, so a shown element gets back the display that
      // the style sheets give it.
      elements.css('display', isShown ? '' : 'none');
    }
    return true;
  }

  exportData(type?: string, { receiversMailId }: { receiversMailId?: string } = {}): void {
    if (!this.isAPIValid()) return;
    exportView(this.widgetObject, this.isChart ? this.frame : undefined, type, receiversMailId);
  }

  print(): void {
    if (!this.isAPIValid()) return;
    if (!this.isChart) this.widgetObject.print?.();
    else if (this.frame) exportHandler.execute(this.frame, 'PRINT');
  }

  /** With "TOOLSBAR" all tools are side by side, and otherwise behind the button for more. */
  showToolsAs(form = ''): void {
    if (!this.isAPIValid()) return;
    const isBar = form.toUpperCase() === 'TOOLSBAR';
    const toggle = (part: string, isShown: boolean) =>
      this.findOwn(part).first().toggleClass('show', isShown).toggleClass('hidden', !isShown);
    toggle(frameParts.moreTool, !isBar);
    toggle(frameParts.toolBar, isBar);
  }

  /** The list reads these attributes when it is drawn. */
  setFixedHeader(height: Index, position: string, columns: Index): void {
    // parseInt accepts a number as well as a text with a unit: 300 and "300px" both give 300,
    // which jQuery sets in pixels.
    this.findOwn(frameParts.body).css({
      height: Number.parseInt(String(height), 10),
      overflow: 'auto',
    });
    this.widgetDOM.attr({
      'data-fixed-header': 'y',
      'data-position': position,
      'data-noof-column': columns,
    });
    // Has to come last, because the redraw picks up the attributes set above.
    this.refresh();
  }

  saveView(): void {
    if (this.frame) saveView(this.frame);
    else showUnsupported();
  }

  /** Removes the current view. */
  deleteView(): void {
    const { frame } = this;
    if (!frame) {
      showUnsupported();
      return;
    }
    withSavedViews(frame, (action) => {
      const viewId = frame.md.getViewId() ?? '';
      frame.viewId = viewId;
      action.updateRemoveView(viewId, 'remove');
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper);
vq.lib.widgetWrapper = WidgetWrapper;
