import { Button, useMenu } from '@renderer/kit';
import { displayMenu } from './displayMenu';

export function DisplayButton() {
  const { button, menu } = useMenu('Display', displayMenu);
  return (
    <>
      <Button look="bar" {...button}>
        Display ▾
      </Button>
      {menu}
    </>
  );
}
