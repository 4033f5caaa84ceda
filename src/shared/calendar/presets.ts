import { climateOdds } from './climate';
import {
  type CalDate,
  CalendarDef,
  type CalMonth,
  type CalMoon,
  type Festival,
  type Season,
} from './definition';

export const DEFAULT_CALENDAR_PRESET = 'harptos';

const WEEK7 = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];
const ORDINALS = [
  'First',
  'Second',
  'Third',
  'Fourth',
  'Fifth',
  'Sixth',
  'Seventh',
  'Eighth',
  'Ninth',
  'Tenth',
  'Eleventh',
  'Twelfth',
];
const TENDAY = ORDINALS.slice(0, 10).map((ordinal) => `${ordinal}-day`);

const GREG_DAYS = [31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];
const GREG_NAMES = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];
const GREG_LEAP = [
  { every: 4, leap: true },
  { every: 100, leap: false },
  { every: 400, leap: true },
];

const MOONLIGHT = '#f3ead2';

/** The ready calendars, in the order in which they are offered. */
export const CALENDAR_PRESETS: readonly CalendarDef[] = [
  preset({
    preset: 'gregorian',
    name: 'Gregorian',
    yearLabel: '',
    months: gregMonths(GREG_NAMES),
    weekdays: WEEK7,
    weeksRestart: false,
    leap: GREG_LEAP,
    weekdayOffset: 5,
    start: date(2026, 0, 1),
    moons: [moon('The Moon', MOONLIGHT, 29.530588, date(2026, 0, 3))],
    seasons: four([2, 20], [5, 21], [8, 22], [11, 21]),
  }),
  preset({
    preset: 'harptos',
    name: 'Harptos',
    yearLabel: 'DR',
    months: withHolidays(
      evenMonths(30, [
        'Hammer',
        'Alturiak',
        'Ches',
        'Tarsakh',
        'Mirtul',
        'Kythorn',
        'Flamerule',
        'Eleasis',
        'Eleint',
        'Marpenoth',
        'Uktar',
        'Nightal',
      ]),
      {
        Hammer: [['Midwinter', 31]],
        Tarsakh: [['Greengrass', 31]],
        Flamerule: [
          ['Midsummer', 31],
          ['Shieldmeet', 32, 1, 'leapOnly'],
        ],
        Eleint: [['Highharvestide', 31]],
        Uktar: [['The Feast of the Moon', 31]],
      },
    ),
    weekdays: TENDAY,
    weeksRestart: true,
    leap: [{ every: 4, leap: true }],
    weekdayOffset: 0,
    start: date(1492, 0, 1),
    moons: [moon('Selûne', MOONLIGHT, 30.4375, date(1372, 0, 31))],
    seasons: four([2, 19], [5, 20], [8, 21], [11, 20]),
  }),
  preset({
    preset: 'greyhawk',
    name: 'Greyhawk Common Year',
    yearLabel: 'CY',
    months: [
      ['Needfest', 'Fireseek', 'Readying', 'Coldeven'],
      ['Growfest', 'Planting', 'Flocktime', 'Wealsun'],
      ['Richfest', 'Reaping', 'Goodmonth', 'Harvester'],
      ['Brewfest', 'Patchwall', "Ready'reat", 'Sunsebb'],
    ].flatMap(([festival, ...months]) => [
      ...evenMonths(7, [festival!]),
      ...evenMonths(28, months),
    ]),
    weekdays: ['Starday', 'Sunday', 'Moonday', 'Godsday', 'Waterday', 'Earthday', 'Freeday'],
    weeksRestart: false,
    leap: [],
    weekdayOffset: 0,
    start: date(576, 1, 1),
    moons: [
      moon('Luna', MOONLIGHT, 28, date(576, 0, 4)),
      moon('Celene', '#9cc3e0', 91, date(576, 0, 4)),
    ],
    seasons: four([4, 1], [8, 1], [12, 1], [15, 1]),
  }),
  preset({
    preset: 'galifar',
    name: 'Eberron Galifar',
    yearLabel: 'YK',
    months: withHolidays(
      evenMonths(28, [
        'Zarantyr',
        'Olarune',
        'Therendor',
        'Eyre',
        'Dravago',
        'Nymm',
        'Lharvion',
        'Barrakas',
        'Rhaan',
        'Sypheros',
        'Aryth',
        'Vult',
      ]),
      {
        Olarune: [
          ['Crystalfall', 9],
          ['The Day of Mourning', 20],
        ],
        Therendor: [["Sun's Blessing", 15]],
        Dravago: [["Aureon's Crown", 26]],
        Nymm: [['Brightblade', 12]],
        Barrakas: [["Fathen's Fall", 25]],
        Rhaan: [["Boldrei's Feast", 9]],
        Sypheros: [['Wildnight', 18, 2]],
        Aryth: [['Thronehold', 11]],
        Vult: [['Long Shadows', 26, 3]],
      },
    ),
    weekdays: ['Sul', 'Mol', 'Zol', 'Wir', 'Zor', 'Far', 'Sar'],
    weeksRestart: true,
    leap: [],
    weekdayOffset: 0,
    start: date(998, 0, 1),
    moons: [
      ['Zarantyr', '#e8e4d8'],
      ['Olarune', '#e8b46a'],
      ['Therendor', '#c8c8c8'],
      ['Eyre', '#c0c0c0'],
      ['Dravago', '#c9a3d8'],
      ['Nymm', '#f0d870'],
      ['Lharvion', '#f0f0e0'],
      ['Barrakas', '#e0e0e8'],
      ['Rhaan', '#a8c0e8'],
      ['Sypheros', '#7a7a80'],
      ['Aryth', '#e09a6a'],
      ['Vult', '#b0b0a8'],
    ].map(([name, colour], i) => moon(name!, colour!, 28 + 7 * i, date(998, 0, 1 + 2 * i))),
    seasons: four([2, 1], [5, 1], [8, 1], [11, 1]),
  }),
  preset({
    preset: 'exandria',
    name: 'Exandria',
    yearLabel: 'P.D.',
    months: withHolidays(
      [
        { name: 'Horisal', days: 29 },
        { name: 'Misuthar', days: 30 },
        { name: 'Dualahei', days: 30 },
        { name: 'Thunsheer', days: 31 },
        { name: 'Unndilar', days: 28 },
        { name: 'Brussendar', days: 31 },
        { name: 'Sydenstar', days: 32 },
        { name: 'Fessuran', days: 29 },
        { name: "Quen'pillar", days: 27 },
        { name: 'Cuersaar', days: 29 },
        { name: 'Duscar', days: 32 },
      ],
      {
        Horisal: [
          ['New Dawn', 1],
          ['Hillsgold', 27],
        ],
        Misuthar: [['Day of Challenging', 7]],
        Dualahei: [
          ['Renewal Festival', 13],
          ["Wild's Grandeur", 20],
        ],
        Thunsheer: [
          ["Harvest's Rise", 11],
          ["Merryfrond's Day", 31],
        ],
        Unndilar: [
          ['Deep Solace', 18],
          ['Zenith', 26],
        ],
        Brussendar: [
          ["Artisan's Faire", 15],
          ['Elvendawn', 20],
        ],
        Sydenstar: [
          ['Highsummer', 7],
          ['Morn of Largesse', 14],
        ],
        Fessuran: [["Harvest's Close", 3]],
        "Quen'pillar": [
          ['The Hazel Festival', 10],
          ["Civilization's Dawn", 22],
        ],
        Cuersaar: [
          ['Night of Ascension', 13],
          ["Zan's Cup", 21],
        ],
        Duscar: [
          ['Barren Eve', 2],
          ['Embertide', 5],
          ["Winter's Crest", 20],
        ],
      },
    ),
    weekdays: ['Miresen', 'Grissen', 'Whelsen', 'Conthsen', 'Folsen', 'Yulisen', "Da'leysen"],
    weeksRestart: false,
    leap: [],
    weekdayOffset: 0,
    start: date(835, 0, 1),
    moons: [
      moon('Catha', MOONLIGHT, 33, date(835, 0, 1)),
      moon('Ruidus', '#e07a6a', 328, date(835, 6, 15)),
    ],
    seasons: four([2, 13], [4, 26], [7, 3], [10, 2]),
  }),
  preset({
    preset: 'krynn',
    name: 'Krynn (Solamnic)',
    yearLabel: 'AC',
    months: withHolidays(
      gregMonths([
        'Newkolt',
        'Deepkolt',
        'Brookgreen',
        'Yurthgreen',
        'Fleurgreen',
        'Holmswelt',
        'Fierswelt',
        'Paleswelt',
        'Reapember',
        'Gildember',
        'Darkember',
        'Frostkolt',
      ]),
      {
        Newkolt: [['Dark Day', 3]],
        Holmswelt: [['Night of White Roses', 21]],
        Reapember: [['Orkusnacht', 22]],
        Frostkolt: [
          ['Ironheight', 14, 7],
          ['Yule', 31],
        ],
      },
    ),
    weekdays: ['Linaras', 'Palast', 'Majetag', 'Kirinor', 'Misham', 'Bakukal', 'Bracha'],
    weeksRestart: false,
    leap: [],
    weekdayOffset: 0,
    start: date(351, 0, 1),
    moons: [
      moon('Solinari', '#e8ecf2', 36, date(351, 0, 1)),
      moon('Lunitari', '#d4523f', 28, date(351, 0, 1)),
      moon('Nuitari', '#3a3a44', 8, date(351, 0, 1)),
    ],
    seasons: four([2, 20], [5, 21], [8, 22], [11, 21]),
  }),
  preset({
    preset: 'barovia',
    name: 'Barovia',
    yearLabel: 'BC',
    months: gregMonths(
      ['1st', '2nd', '3rd', '4th', '5th', '6th', '7th', '8th', '9th', '10th', '11th', '12th'].map(
        (ordinal) => `${ordinal} Moon`,
      ),
    ),
    weekdays: WEEK7,
    weeksRestart: false,
    leap: GREG_LEAP,
    weekdayOffset: 0,
    start: date(735, 0, 1),
    moons: [moon('The Moon', MOONLIGHT, 29.5, date(735, 0, 10))],
    seasons: four([2, 20], [5, 21], [8, 22], [11, 21]),
  }),
  preset({
    preset: 'plain',
    name: 'Plain 12 × 30',
    yearLabel: '',
    months: evenMonths(
      30,
      ORDINALS.map((ordinal) => `${ordinal} Month`),
    ),
    weekdays: TENDAY,
    weeksRestart: true,
    leap: [],
    weekdayOffset: 0,
    start: date(1, 0, 1),
    moons: [moon('The Moon', MOONLIGHT, 29.5, date(1, 0, 1))],
    seasons: four([2, 1], [5, 1], [8, 1], [11, 1]),
  }),
];

/** A copy of a ready calendar, free to change. */
export function presetCalendar(id: string): CalendarDef | undefined {
  const ready = CALENDAR_PRESETS.find((calendar) => calendar.preset === id);
  return ready && CalendarDef.parse(ready);
}

type MonthAndDay = [month: number, day: number];
type Holiday = [name: string, day: number, length?: number, leapOnly?: 'leapOnly'];

function preset(ready: Omit<CalendarDef, 'climate' | 'weather' | 'weatherSeed'>): CalendarDef {
  const climate = 'temperate';
  return { ...ready, climate, weather: climateOdds(climate, ready.seasons), weatherSeed: 1 };
}

function date(year: number, month: number, day: number): CalDate {
  return { year, month, day };
}

function moon(name: string, colour: string, cycle: number, full: CalDate): CalMoon {
  return { name, colour, cycle, full };
}

function four(
  spring: MonthAndDay,
  summer: MonthAndDay,
  autumn: MonthAndDay,
  winter: MonthAndDay,
): Season[] {
  const season = (name: string, [month, day]: MonthAndDay, colour: string) => ({
    name,
    month,
    day,
    colour,
  });
  return [
    season('Spring', spring, '#6f9a4a'),
    season('Summer', summer, '#d1a13a'),
    season('Autumn', autumn, '#b0612e'),
    season('Winter', winter, '#7c95ad'),
  ];
}

function evenMonths(days: number, names: string[]): CalMonth[] {
  return names.map((name) => ({ name, days }));
}

function gregMonths(names: string[]): CalMonth[] {
  return names.map((name, i) => ({ name, days: GREG_DAYS[i]!, ...(i === 1 && { leapDays: 1 }) }));
}

function withHolidays(months: CalMonth[], holidays: Record<string, Holiday[]>): CalMonth[] {
  return months.map((month) => {
    const festivals = holidays[month.name]?.map(
      ([name, day, length = 1, leapOnly]): Festival => ({
        name,
        day,
        length,
        ...(leapOnly && { leapOnly: true }),
      }),
    );
    return festivals ? { ...month, festivals } : month;
  });
}
