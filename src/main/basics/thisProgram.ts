import program from '../../../package.json';

export const { version } = program;

/**
 * The site that publishes this Corvane: "updates" in package.json. Without one it never asks for
 * updates; with "https://corvane.example" it looks at "https://corvane.example/updates/1/latest.json".
 */
export const updateSite = (program as { updates?: string }).updates;
