import 'templates:jqtbs_UITEMPLATES';
