import '../phone/designer/designerView';
