/*
 * The widgets that many screens use. A new one needs no line here: take it from its own file, as in
 * `import { glide } from '@renderer/kit/motion'`.
 */

export type { SpriteIcon } from '@shared/shell/spriteIcon';
export { AskBoxHost, askConfirm, useAskBox } from './asks/AskBox';
export { askName } from './asks/askName';
export { OpenedDialog, openDialog } from './asks/openDialog';
export { NameInput, SettingsForm } from './asks/SettingsForm';
export {
  askUpdateLocation,
  type LocationAnswer,
  UpdateLocationAsk,
} from './asks/UpdateLocationAsk';
export { Button, type ButtonLook, IconButton } from './buttons/Button';
export { OpenFolderButton } from './buttons/OpenFolderButton';
export { Tool } from './buttons/Tool';
export { storylineBannerUrl } from './cards/bannerUrl';
export { CardPicture, framingStyle, pictureOf, readPictureFrame } from './cards/CardPicture';
export { ColouredTypeIcon } from './cards/ColouredTypeIcon';
export { briefColour, type ColourOf, cardColour, useTypeColour } from './cards/cardColour';
export { StorylineEmblem, TypeEmblem } from './cards/Emblem';
export { groupCards } from './cards/groupCards';
export { LinkNameCheckbox } from './cards/LinkNameCheckbox';
export { AddByName } from './fields/AddByName';
export { AddForm } from './fields/AddForm';
export { CheckBox, Radio } from './fields/CheckBox';
export { Segments, Tabs } from './fields/Choices';
export { ColourInput } from './fields/ColourInput';
export { about, Field } from './fields/Field';
export { NumField, type NumFieldProps } from './fields/NumField';
export { optionsOf } from './fields/optionsOf';
export { PlainTextField, type TextFieldProps } from './fields/PlainTextField';
export { PlayDate } from './fields/PlayDate';
export { ScoreInput } from './fields/ScoreInput';
export { type Option, Select } from './fields/Select';
export { Slider } from './fields/Slider';
export { TextSizeControl } from './fields/TextSizeControl';
export { TitleField } from './fields/TitleField';
export { useDraft } from './fields/useDraft';
export { goOnIn, isEditedText, isTypingTarget, takesKeysFrom } from './focus';
export { FolderTree, type FolderTreeProps } from './folders/FolderTree';
export { askNewFolder, moveToFolderMenu } from './folders/useFolderMenus';
export { ScreenFrame } from './frame/ScreenFrame';
export { ScreenHeader } from './frame/ScreenHeader';
export { WindowBarContext, WindowTitle, WindowTools } from './frame/windowBar';
export { CardTypeIcon } from './icons/CardTypeIcon';
export { Icon, type IconSource } from './icons/Icon';
export { Dialog, DialogFoot } from './layers/Dialog';
export { HoverCard } from './layers/HoverCard';
export { HoverPaper } from './layers/HoverPaper';
export { Layer, LayerHome } from './layers/Layer';
export { isDialogOpen } from './layers/openLayers';
export { Popover } from './layers/Popover';
export { useHoverCard } from './layers/useHoverCard';
export { ContextMenu } from './menus/ContextMenu';
export type { MenuEntry, MenuItem } from './menus/MenuItem';
export { MenuRows } from './menus/MenuRows';
export { useLookMenu, useTextSizeEntry } from './menus/useLookMenu';
export { useMenu } from './menus/useMenu';
export { glide, isStill, motionMs } from './motion';
export { Fold } from './panels/Fold';
export { LongList } from './panels/LongList';
export { RowList } from './panels/RowList';
export { ScrollBox } from './panels/ScrollBox';
export { SideMenu } from './panels/SideMenu';
export { Splitter } from './panels/Splitter';
export { useCtrlPan } from './panels/useCtrlPan';
export { useSidePanel, useSplitWidth } from './panels/useSidePanel';
export { useWindowPlace } from './panels/useWindowPlace';
export { watchView } from './panels/watchView';
export { CardLinkPicker } from './pickers/CardLinkPicker';
export { GroupedPicker } from './pickers/GroupedPicker';
export { LocationPicker } from './pickers/LocationPicker';
export { PickList } from './pickers/PickList';
export type { PickGroup, PickItem } from './pickers/pickRows';
export { Empty } from './signs/Empty';
export { JobProgress } from './signs/JobProgress';
export { KnownMark } from './signs/KnownMark';
export { Badge, Chip, Mark } from './signs/marks';
export { Progress } from './signs/Progress';
export { Toast } from './signs/Toast';
export { speak } from './speak';
export { type DateWord, type DateWords, DateWordsContext } from './text/dateWords';
export { findLinkedWords, type WordLink } from './text/findLinkedWords';
export { InlineField } from './text/InlineField';
export { LinkedText } from './text/LinkedText';
export { LinkingTextField } from './text/LinkingTextField';
export { offerBack } from './text/offerBack';
export { insertText } from './text/textareaKeys';
export { WebAddressWarning } from './text/WebAddressWarning';
export { WordButton } from './text/WordButton';
export { makeLinkContext, type WordLinks, WordLinksContext } from './text/wordLinks';
export { useAfterPaint } from './useAfterPaint';
export { singly, useOnce } from './useOnce';
