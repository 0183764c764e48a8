import '#phone/views/template/templateView';
