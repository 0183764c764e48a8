import 'templates-on-demand:jqui_UITEMPLATES';
