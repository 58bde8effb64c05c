import './names';

export { AcceptPanelView } from './accept-panel-view';
export { AttributeResponsePanelView } from './attribute-response-panel-view';
export { BottomPanelView } from './bottom-panel-view';
export { FullModalView } from './full-modal-view';
export { GenericInfoPanelView } from './generic-info-panel-view';
export { GenericResponseView } from './generic-response-view';
export { ItemPurchaseResponseView } from './item-purchase-response-view';
export { ModalView } from './modal-view';
export { refuse, showResult, showShortfall, showToast } from './notices';
export { openPanel } from './open-panel';
export { PanelView } from './panel-view';
export type { PurchaseResponse } from './purchase-response';
