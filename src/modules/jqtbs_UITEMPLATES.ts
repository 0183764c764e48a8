import 'templates-on-demand:jqtbs_UITEMPLATES';
