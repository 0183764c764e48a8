import '#forms/manager/formManager';
import '#forms/model/formModel';
import '#forms/screenView/formScreenView';
import '#forms/definitions/formRenderer';
import '#forms/formComponentRegistry';
import '#forms/checks/builtInTypes';
import '#kit/document/forms/formOutlets';
import '#forms/values/numbers/datatypeFormatter';
