interface PinProps {
  isResolved?: boolean;
  /** On the left edge; otherwise it sits on the upper one. */
  isLeft?: boolean;
}

/** Where a link is pulled from a card. The canvas hears of the drag; see useStrings. */
export const Pin = ({ isResolved = false, isLeft = false }: PinProps) => (
  <i
    className={['pin nodrag', isResolved && 'pin-resolved', isLeft && 'pin-left']
      .filter(Boolean)
      .join(' ')}
    title="Drag to another card to link them"
  />
);
