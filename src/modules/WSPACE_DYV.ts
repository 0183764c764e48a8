import '#phone/designer/designerView';
