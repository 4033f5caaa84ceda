import type { ComponentProps, ReactNode } from 'react';
import { Icon, type IconSource } from '../icons/Icon';

const LOOKS = {
  plain: 'ink-button',
  /** The one step to take; at most one in a dialog or block. */
  main: 'primary',
  /** Takes something away. */
  danger: 'danger',
  /** A word in a text. */
  link: 'link',
  /** A bare word in the top bar or the view bar. */
  bar: 'bar-btn',
} as const;

export type ButtonLook = keyof typeof LOOKS;

interface ButtonProps extends Omit<ComponentProps<'button'>, 'type'> {
  look?: ButtonLook;
  icon?: IconSource;
  /** For a button that stays down, such as a view that is on. */
  pressed?: boolean;
  submit?: boolean;
  children: ReactNode;
}

export function Button({
  look = 'plain',
  icon,
  pressed,
  submit,
  className,
  children,
  ...rest
}: ButtonProps) {
  return (
    <button
      {...rest}
      type={submit ? 'submit' : 'button'}
      className={className ? `${LOOKS[look]} ${className}` : LOOKS[look]}
      aria-pressed={pressed}
    >
      {icon && <Icon icon={icon} />}
      {children}
    </button>
  );
}

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'children'> {
  icon: IconSource;
  /** What it does: its tooltip and its name for a screen reader. */
  label: string;
  look?: 'plain' | 'bar';
  pressed?: boolean;
}

export function IconButton({
  icon,
  label,
  look = 'plain',
  pressed,
  className,
  ...rest
}: IconButtonProps) {
  const base = look === 'bar' ? 'bar-btn icon' : 'icon-btn';
  return (
    <button
      title={label}
      {...rest}
      type="button"
      className={className ? `${base} ${className}` : base}
      aria-label={label}
      aria-pressed={pressed}
    >
      <Icon icon={icon} />
    </button>
  );
}
