import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { Label } from '../../toolkit/bars/label';
import '../../toolkit/bars/toolbar';
import { Button } from '../../toolkit/buttons/button';
import { TextField } from '../../toolkit/fields/textField';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { OrgChart } from './orgChart';

interface OrgSearchSettings extends PanelSettings {
  /** The search looks in these columns. */
  searchingKeys: string[];
  chart: OrgChart;
}

/** Finds nodes of an org chart by their values, and leads from one to the next. */
export class OrgSearch extends Panel {
  declare searchingKeys: string[];
  declare chart: OrgChart;
  /** Is the position of the match in sight, and counts from 0. */
  declare nodehighltedFlag: number;
  declare totalHighlightedNode: number;
  declare private textBox: TextField;
  declare private count: Label;
  declare private previous: Button;
  declare private next: Button;

  constructor(settings: OrgSearchSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), itemId: 'ORG_SEARCH_PANEL', header: false };
  }

  override initComponent(): void {
    this.nodehighltedFlag = 0;
    this.totalHighlightedNode = 0;
    this.tbar = this.getTbarForORG();
    super.initComponent();
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.textBox.element, 'keydown', ({ key }) => {
      if (key === 'Enter') this.search();
    });
  }

  getTbarForORG() {
    this.textBox = new TextField({
      itemId: 'ORG_SEARCH_TXTBOX',
      fieldLabel: frameworkText('LBL_SEARCH', 'Search'),
      hideLabel: true,
    });
    this.previous = new Button({
      itemId: 'BTN_ORG_PREV',
      text: '<',
      tip: frameworkText('LBL_PREVIOUS', 'Previous'),
      hidden: true,
      handler: () => this.step(false),
    });
    this.count = new Label({ itemId: 'LABEL_ORG_COUNT_MSG', text: '', hidden: true });
    this.next = new Button({
      itemId: 'BTN_ORG_NEXT',
      text: '>',
      tip: frameworkText('LBL_NEXT', 'Next'),
      hidden: true,
      handler: () => this.step(true),
    });
    return [
      this.textBox,
      new Button({ text: frameworkText('LBL_GO', 'Go'), handler: () => this.search() }),
      new Button({ text: frameworkText('LBL_CLEAR_FILTER', 'Clear'), handler: () => this.clear() }),
      ...[this.previous, this.count, this.next],
    ];
  }

  /** Without a match the search begins anew, with an empty box. */
  private search(): void {
    this.nodehighltedFlag = 0;
    this.totalHighlightedNode = this.setHighlightedNode();
    if (this.totalHighlightedNode === 0) {
      this.clear();
      return;
    }
    this.showHideNavigation(true);
    this.setTextMsgOfNavigation();
  }

  /** Marks the nodes that match, and returns their number. */
  setHighlightedNode(): number {
    const text = this.textBox.getText();
    if (text) return this.chart.getInnercmp()?.setHighlightedNode(this.searchingKeys, text) ?? 0;
    showDialog({
      dialogType: 'ERROR',
      title: frameworkText('LBL_ATTENTION', 'Warning!'),
      message: frameworkText('MSG_SELECT_ANY_VALUE', 'Select Any Value'),
    });
    return 0;
  }

  /** Takes the marks off the chart, and empties the search. */
  clear(): void {
    this.chart.getInnercmp()?.clearHighlightedNide();
    this.nodehighltedFlag = 0;
    this.showHideNavigation(false);
  }

  /** The matches go with the chart in which they were found. A text that the user is typing stays. */
  startAnew(): void {
    if (!this.count.hidden) this.clear();
  }

  /** Hiding the way to the other matches also empties the box. */
  showHideNavigation(isShown: boolean): void {
    for (const item of [this.previous, this.count, this.next]) item.setVisible(isShown);
    if (!isShown) this.textBox.setText('');
  }

  setTextMsgOfNavigation(): void {
    this.count.setText(
      format(
        frameworkText('MSG_PLACE_OF', '{0} of {1}'),
        this.nodehighltedFlag + 1,
        this.totalHighlightedNode,
      ),
    );
  }

  private step(isNext: boolean): void {
    const chart = this.chart.getInnercmp();
    if (!chart) return;
    this.nodehighltedFlag = chart.setFocusOnNode(this.nodehighltedFlag, isNext);
    this.setTextMsgOfNavigation();
  }
}
