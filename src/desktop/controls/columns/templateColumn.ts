import { htmlDecode } from '#core/values/texts';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { canCompile, compile, engine, withCompiler } from '#workspace/templates/engine';
import { type Content, setContent } from '../../toolkit/base/setContent';
import type { Row } from '../../toolkit/data/row';
import type { CellLook, ColumnSettings } from '../../toolkit/grid/column';
import { enterColumn, TypedColumn } from './typedColumn';

/** Draws each cell with a template of the view's metadata, which gets the whole record. */
class TemplateColumn extends TypedColumn {
  tpl?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.tpl = htmlDecode(readTemplateConfig(this.tpl));
  }

  protected override showCell(_value: unknown, _cell: CellLook, { data }: Row): Content {
    const { tpl = '' } = this;
    const draw = () => new engine.SafeString(compile(tpl)(data));
    if (canCompile()) return draw();
    // If the compiler is still loading, the cell is filled later.
    const box = document.createElement('div');
    withCompiler(() => setContent(box, draw()));
    return box;
  }
}

enterColumn('varneltemplatecolumn', 'templatecolumn', TemplateColumn);
