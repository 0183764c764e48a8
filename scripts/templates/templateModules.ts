export interface TemplateModule {
  /** The folder in the package, for screens that load the files one by one. */
  packageFolder: string;
  /** The prefix for the names of a folder's templates. The innermost folder counts. */
  prefixes: Record<string, string>;
  /** The folder with the parts that the build inserts into the module's templates. */
  partsFolder?: string;
}

/** A template lies beside the code that draws it. This table gives it the name that callers use. */
export const templateModules: Record<string, TemplateModule> = {
  jqtbs_UITEMPLATES: {
    packageFolder: 'fulfilment/VAVAVUrezivudu/UITemplates/jqtbs',
    prefixes: {
      'src/kit/actions': '',
      'src/kit/charts': '',
      'src/kit/tree': '',
      'src/phone': '',
      'src/phone/designer/workspaces': 'dyv/',
      'src/phone/fields': 'fdf/',
      'src/phone/formContainers/window': 'fdf/',
    },
    partsFolder: 'src/phone/fields/frame',
  },
  ext_UITEMPLATES: {
    packageFolder: 'fulfilment/VAVAVUrezivudu/UITemplates/ext',
    prefixes: { 'src/desktop': '', 'src/kit/actions': '', 'src/kit/charts': '' },
  },
  jqm_UITEMPLATES: {
    packageFolder: 'fulfilment/VAVAVUrezivudu/UITemplates/jqm',
    prefixes: {
      'src/kit/actions': '',
      'src/kit/charts': '',
      'src/kit/tree': '',
      'src/touch': '',
      'src/touch/layouts/morvane': 'morvane/',
    },
  },
  jqui_UITEMPLATES: {
    packageFolder: 'fulfilment/VAVAVUrezivudu/UITemplates/jqui',
    prefixes: { 'src/kit/actions': '', 'src/kit/charts': '', 'src/web': '' },
  },
  CUSTOMIZER: {
    packageFolder: 'templates',
    prefixes: { 'src/reports/customizer': 'customizer/' },
  },
  IMPL_COMPILED_TEMPLATE: {
    packageFolder: 'templates',
    prefixes: {
      'src/marketplace': 'zav/fulfilment/',
      'src/marketplace/services': 'zav/fulfilment/services/',
    },
  },
};
