import '#touch/views/frame/frameView';
