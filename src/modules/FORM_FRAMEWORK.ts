import '#forms/checks/builtInTypes';
import '#forms/definitions/formRenderer';
import '#forms/formComponentRegistry';
import '#forms/manager/formManager';
import '#forms/model/formModel';
import '#forms/screenView/formScreenView';
