import 'templates-on-demand:jqm_UITEMPLATES';
