import type { MenuItem } from '@renderer/kit';
import { ANY_TABLETOP } from '@shared/exports/tabletops';
import { openModuleExport } from './ModuleExportDialog';
import { openPrintPages } from './PrintPagesDialog';
import { openVttExport } from './VttExportDialog';

/** What can leave Corvane, for the Setup menu. */
export const exportsEntry = (): MenuItem => ({
  label: 'Print and export',
  items: [
    {
      label: 'Print or save cards…',
      hint: 'Sheets, letters or a notice board: PDF to print, or JPG images',
      onClick: () => openPrintPages(),
    },
    {
      label: 'Export as adventure module…',
      hint: 'The campaign as a printed book (PDF)',
      onClick: openModuleExport,
    },
    {
      label: `Export to ${ANY_TABLETOP}…`,
      hint: 'Battle maps, character and monster sheets, handouts; to Roll20 from an encounter',
      onClick: openVttExport,
    },
  ],
});
