/*
 * Publishes two sample records as soon as the module is loaded: a service with its parameters and
 * frequencies, and a billing cycle that contains a weekly cycle with its daily logs. They belong
 * together through `$no_of_plates`, which is the variable name in the first and the key of the
 * amounts in the second.
 */
import { publish } from '#core/registries/publish';

// The app itself doesn't read these records. They show the authors of server scripts what such a record looks like.

publish('vq.zav.services.logSheetResponse1', {
  id: 1,
  display_name: 'Canteen meals',
  url: 'canteen-meals',
  status: 'active',
  specifications: {
    log_sheet_params: {
      no_of_plates: {
        data_type: 'number',
        variable_name: '$no_of_plates',
        display_name: 'Number of plates',
        owner: 'seller',
      },
    },
    log_sheet_config: {
      logging_frequency: { value: 1, unit: 'day' },
      aggregation_frequency: { value: 1, unit: 'week' },
      billing_frequency_options: [
        { value: 1, unit: 'week' },
        { value: 1, unit: 'month' },
      ],
      log_level: 'aggregate',
    },
  },
});

// The amounts fit each other: 40 plates a day make 280 in the seven days from 1 to 7 May, of which
// only one is listed.
publish('vq.zav.LogDiaryData1', {
  billing_cycle_id: '1',
  billing_cycle_number: '1',
  billing_cycle_start_date: '2018-05-01T00:00:00.000+05:30',
  billing_cycle_end_date: '2018-05-31T00:00:00.000+05:30',
  billing_frequency: 'Monthly',
  status: '',
  aggregate_cycle_data: [
    {
      cycle_id: '11',
      cycle_number: '1',
      cycle_start_date: '2018-05-01T00:00:00.000+05:30',
      cycle_start_end: '2018-05-07T00:00:00.000+05:30',
      frequency: 'Weekly',
      cycle_seller_data: [{ $no_of_plates: 280, consumable_id: '-1' }],
      status: 'Submitted',
      log_data: [
        {
          log_id: '111',
          frequency: 'Daily',
          seller_data: { $no_of_plates: 40 },
          log_state: 'Submitted',
        },
      ],
    },
  ],
});
