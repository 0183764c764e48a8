import '#phone/views/frame/frameView';
