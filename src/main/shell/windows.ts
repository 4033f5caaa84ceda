/** The windows on their routes. */
export class Windows {}
