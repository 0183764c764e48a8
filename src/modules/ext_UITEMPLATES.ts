import 'templates-on-demand:ext_UITEMPLATES';
