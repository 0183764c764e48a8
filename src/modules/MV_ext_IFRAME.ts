import '#desktop/views/frame/frameView';
