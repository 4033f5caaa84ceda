export { AskBoxHost, askConfirm, useAskBox } from './asks/AskBox';
export { FolderNameAsk, type NameAsk } from './asks/FolderNameAsk';
export {
  askUpdateLocation,
  type LocationAnswer,
  UpdateLocationAsk,
} from './asks/UpdateLocationAsk';
export { Button, type ButtonLook, IconButton } from './buttons/Button';
export { OpenFolderButton } from './buttons/OpenFolderButton';
export { CheckBox, Radio } from './fields/CheckBox';
export { Segments, Tabs } from './fields/Choices';
export { ColourInput } from './fields/ColourInput';
export { about, Field } from './fields/Field';
export { PlainTextField, type TextFieldProps } from './fields/PlainTextField';
export { ScoreInput } from './fields/ScoreInput';
export { type Option, Select } from './fields/Select';
export { Slider } from './fields/Slider';
export { TextSizeControl } from './fields/TextSizeControl';
export { TitleField } from './fields/TitleField';
export { useDraft } from './fields/useDraft';
export { isTypingTarget } from './focus';
export { CardTypeIcon } from './icons/CardTypeIcon';
export { Icon, type IconSource } from './icons/Icon';
export type { SpriteIcon } from './icons/spriteIcon';
export { Dialog, DialogFoot } from './layers/Dialog';
export { HoverCard } from './layers/HoverCard';
export { Layer, LayerHome } from './layers/Layer';
export { isDialogOpen } from './layers/openLayers';
export { ContextMenu } from './menus/ContextMenu';
export type { MenuEntry, MenuItem } from './menus/MenuItem';
export { MenuRows } from './menus/MenuRows';
export { useMenu } from './menus/useMenu';
export { ScrollBox } from './panels/ScrollBox';
export { SideMenu } from './panels/SideMenu';
export { Splitter } from './panels/Splitter';
export { useCtrlPan } from './panels/useCtrlPan';
export { useSidePanel, useSplitWidth } from './panels/useSidePanel';
export { CardLinkPicker } from './pickers/CardLinkPicker';
export { GroupedPicker } from './pickers/GroupedPicker';
export { LocationPicker } from './pickers/LocationPicker';
export { PickList } from './pickers/PickList';
export type { PickGroup, PickItem } from './pickers/pickRows';
export { Empty } from './signs/Empty';
export { KnownMark } from './signs/KnownMark';
export { Badge, Chip, Mark } from './signs/marks';
export { Progress } from './signs/Progress';
export { Toast } from './signs/Toast';
