import { htmlDecode } from '#core/values/texts';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { canCompile, compile, withCompiler } from '#workspace/templates/engine';
import type { Content } from '../../toolkit/base/setContent';
import type { ColumnSettings, Renderer } from '../../toolkit/grid/column';
import type { Grid } from '../../toolkit/grid/gridTypes';
import { enterColumn, TypedColumn } from './typedColumn';

/** Draws each cell with a template of the view's metadata, which gets the whole record. */
class TemplateColumn extends TypedColumn {
  tpl?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.tpl = htmlDecode(readTemplateConfig(this.tpl));
  }

  protected override showCell(...given: Parameters<Renderer>): Content {
    const [, , { data }, , , , grid] = given;
    const box = document.createElement('div');
    withCompiler(() => {
      box.innerHTML = compile(this.tpl ?? '')(data);
      keepChoicesApart(grid as Grid, box);
    });
    // If the compiler is still loading, the cell is filled later.
    if (!canCompile()) return box;
    const content = document.createDocumentFragment();
    content.append(...box.childNodes);
    return content;
  }
}

enterColumn('varneltemplatecolumn', 'templatecolumn', TemplateColumn);
