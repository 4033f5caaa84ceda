/**
 * Corvane's page is never left. A link out of it is handed to `open` when it leads to an https
 * address, and leads nowhere otherwise.
 */
export function keepPage(open: (address: string) => void): void {
  addEventListener('click', (event) => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (!link?.href || isOurs(link)) return;
    event.preventDefault();
    if (link.protocol === 'https:') open(link.href);
  });
}

function isOurs({ origin, target }: HTMLAnchorElement): boolean {
  return origin === location.origin && target !== '_blank';
}
