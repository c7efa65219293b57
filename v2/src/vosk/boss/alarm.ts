/** With the boss of 38002 comes a red frame of light. Beside the stage it goes on in this colour. */
export const ALARM_BESIDE = '#e0081090';
