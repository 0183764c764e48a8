import '#workspace/templates/templateManager';
