/** Where a link is pulled from a card. The canvas hears of the drag; see useStrings. */
export const Pin = ({ isResolved = false }: { isResolved?: boolean }) => (
  <i
    className={isResolved ? 'pin pin-resolved nodrag' : 'pin nodrag'}
    title="Drag to another card to link them"
  />
);
